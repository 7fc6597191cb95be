type WithHeaders = new (url: string, protocols: undefined, options: { headers: object }) => WebSocket;

/** Opens a WebSocket that tells the server who is calling. */
export const openWebSocket = (url: string, headers: Record<string, string>) =>
  new (WebSocket as unknown as WithHeaders)(url, undefined, { headers });
