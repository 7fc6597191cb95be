import type { MqttClient } from 'mqtt';

const KEEP_ALIVE_S = 120;
const RECONNECT_MS = 5000;
/** A broker that takes longer to accept the phone, or a message, counts as gone. */
const PATIENCE_MS = 10_000;

export type BrokerAccount = {
  /** "mqtts://host:port", "mqtt://…", or a WebSocket's. */
  address: string;
  user: string;
  password: string;
  /** As PEM text; Android needs it for "mqtts". */
  certificate?: string;
};

type Listeners = {
  /** Each time: subscriptions don't outlive a connection. */
  connected: () => void;
  /** Once for each outage; with the reason where it was an error. */
  lost: (error?: string) => void;
  message?: (topic: string, text: string) => void;
};

/**
 * A connection to an MQTT broker, made again and again until it is closed. Each attempt has a client of its own, so
 * that nothing is kept for later: what can't be sent now is dropped.
 */
export class Broker {
  private client?: MqttClient;
  private retry?: ReturnType<typeof setTimeout>;
  private isClosed = false;
  private isOut = false;

  constructor(
    private readonly account: BrokerAccount,
    private readonly listeners: Listeners,
  ) {
    this.connect();
  }

  get isConnected() {
    return this.client?.connected === true;
  }

  subscribe(topic: string) {
    if (this.isConnected) this.client?.subscribe(topic, { qos: 0 });
  }

  unsubscribe(topic: string) {
    if (this.isConnected) this.client?.unsubscribe(topic);
  }

  publish(topic: string, text: string) {
    const { client } = this;
    if (!client?.connected) return;
    // A connection that only stalls would deliver the message whenever it recovers.
    const stalled = setTimeout(() => this.lose(client), PATIENCE_MS);
    client.publish(topic, text, { qos: 1, retain: false }, () => clearTimeout(stalled));
  }

  close() {
    this.isClosed = true;
    clearTimeout(this.retry);
    this.drop();
  }

  private async connect() {
    try {
      // The library is large, and most homes never need it.
      const { newClient } = await import('./client');
      if (this.isClosed) return;
      const client = newClient(this.account, {
        clientId: '',
        username: this.account.user,
        password: this.account.password,
        keepalive: KEEP_ALIVE_S,
        connectTimeout: PATIENCE_MS,
        reconnectPeriod: 0,
        resubscribe: false,
        timerVariant: 'native',
      });
      this.client = client;
      this.hear(client);
    } catch (error) {
      this.lose(undefined, error as Error);
    }
  }

  private hear(client: MqttClient) {
    client.on('connect', () => {
      if (client !== this.client) return;
      this.isOut = false;
      this.listeners.connected();
    });
    client.on('message', (topic, payload) => {
      if (client === this.client) this.listeners.message?.(topic, payload.toString());
    });
    client.on('error', error => this.lose(client, error));
    client.on('close', () => this.lose(client));
  }

  private lose(client: MqttClient | undefined, error?: Error) {
    if (this.isClosed || client !== this.client) return;
    this.drop();
    this.retry = setTimeout(() => this.connect(), RECONNECT_MS);
    if (this.isOut) return;
    this.isOut = true;
    this.listeners.lost(error?.message);
  }

  private drop() {
    const { client } = this;
    this.client = undefined;
    client?.end(true);
  }
}
