const preset = require('jest-expo/android/jest-preset');

/** The phone's own files, which the browser never runs, are tried here the way the phone finds and reads them. */
module.exports = {
  ...preset,
  testMatch: ['<rootDir>/e2e/phone/*.phone.tsx'],
  // In a new working copy the first test has every file translated. What comes to no end is stopped by scripts/phone.mjs.
  testTimeout: 15 * 60_000,
  testEnvironment: '<rootDir>/e2e/phone/environment.js',
  resolver: 'react-native-worklets/jest/resolver.js',
  cacheDirectory: '<rootDir>/.cache/jest',
  setupFiles: [...preset.setupFiles, 'react-native-gesture-handler/jestSetup'],
  transform: {
    ...preset.transform,
    '\\.[jt]sx?$': [
      'babel-jest',
      {
        presets: ['babel-preset-expo'],
        plugins: ['dynamic-import-node'],
        caller: { name: 'metro', bundler: 'metro', platform: 'android' },
      },
    ],
  },
};
