const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// A bundle holds the build settings (EXPO_PUBLIC_…) as they were when each file was first translated.
// They belong to the cache's key: else a release could keep the server address of an earlier build.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

module.exports = config;
