const { createHash } = require('node:crypto');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// A build writes its settings into the code, and Metro's cache doesn't know of them: without this, a release that is
// built after the journeys' app would name their cloud.
if (process.env.NODE_ENV === 'production') {
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
  config.cacheVersion = createHash('sha256').update(JSON.stringify(settings.sort())).digest('hex');
}

module.exports = config;
