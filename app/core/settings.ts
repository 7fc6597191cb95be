/**
 * Settings of the build, from `EXPO_PUBLIC_…` variables. Expo replaces each `process.env.EXPO_PUBLIC_…` by its value
 * while it bundles, so every name has to be written out here.
 */
const text = (value: string | undefined, fallback = '') => value || fallback;

export const settings = {
  /** "android" asks for the privacy consent; "android-googlePlay" takes it as given. */
  BUILD_CHANNEL: text(process.env.EXPO_PUBLIC_BUILD_CHANNEL, 'android'),
  /** "commerce" makes the app the commerce edition, which no theme does. */
  EDITION: text(process.env.EXPO_PUBLIC_EDITION),
  PACKAGE_ID: text(process.env.EXPO_PUBLIC_PACKAGE_ID, 'com.umbrix.tornavismart'),

  /** Servers by role. Each address ends in "/"; a build without one sends no requests to it. */
  CONFIG_SERVER: text(process.env.EXPO_PUBLIC_CONFIG_SERVER),
  API_SERVER: text(process.env.EXPO_PUBLIC_API_SERVER),
  API_SERVER_V5: text(process.env.EXPO_PUBLIC_API_SERVER_V5),
  /** Holds firmware; besides the configuration server it is the only one that may be reached without https. */
  IMAGE_SERVER: text(process.env.EXPO_PUBLIC_IMAGE_SERVER),
  HELP_PAGES: text(process.env.EXPO_PUBLIC_HELP_PAGES),
  PRIVACY_PAGES: text(process.env.EXPO_PUBLIC_PRIVACY_PAGES),
  /** "wss://host/": tells the phones of a shared home about changes. */
  PUSH_SERVER: text(process.env.EXPO_PUBLIC_PUSH_SERVER),

  /** "mqtts://host:1443" for phones; a browser reaches a broker only where it offers "wss://…". */
  MQTT_BROKER: text(process.env.EXPO_PUBLIC_MQTT_BROKER),
  /** "mqtts://host:2443": takes the log while the user lets support read along. */
  LOG_BROKER: text(process.env.EXPO_PUBLIC_LOG_BROKER),
  /**
   * The certificates of the two brokers, as PEM texts. Android's sockets don't check whom a certificate is for: there a
   * broker is trusted by its own certificate, or not at all.
   */
  MQTT_BROKER_CERTIFICATE: text(process.env.EXPO_PUBLIC_MQTT_BROKER_CERTIFICATE),
  LOG_BROKER_CERTIFICATE: text(process.env.EXPO_PUBLIC_LOG_BROKER_CERTIFICATE),
  LOG_BROKER_USER: text(process.env.EXPO_PUBLIC_LOG_BROKER_USER),
  LOG_BROKER_PASSWORD: text(process.env.EXPO_PUBLIC_LOG_BROKER_PASSWORD),

  /** Hosts of the brokers that gateways are told to use. Without one a gateway keeps the broker that it has. */
  GATEWAY_BROKER_HOST: text(process.env.EXPO_PUBLIC_GATEWAY_BROKER_HOST),
  SCHOOL_BROKER_HOST: text(process.env.EXPO_PUBLIC_SCHOOL_BROKER_HOST),
  LAN_BROKER_HOST: text(process.env.EXPO_PUBLIC_LAN_BROKER_HOST),

  /** Enciphers the cloud user id and the address in theme codes: 64 hexadecimal digits, the same in every build. */
  CIPHER_KEY: text(process.env.EXPO_PUBLIC_CIPHER_KEY, '0'.repeat(64)),
  /** Password of demo and classroom networks, four digits. */
  DEMO_PASSWORD: text(process.env.EXPO_PUBLIC_DEMO_PASSWORD, '1234'),
  /** Opens a direct link to a device: eight small letters, which the devices know too. */
  CONNECTION_WORD: text(process.env.EXPO_PUBLIC_CONNECTION_WORD, 'tornavis'),
  /** Opens every home of the orvine edition; without it only a home's own password does. */
  ORVINE_ADMIN_PWD: text(process.env.EXPO_PUBLIC_ORVINE_ADMIN_PWD),
};
