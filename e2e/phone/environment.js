const ReactNativeEnvironment = require('@react-native/jest-preset/jest/react-native-env');

/** The preset puts a stand-in in the place of `fetch`; the demo school is asked over the real one. */
module.exports = class extends ReactNativeEnvironment {
  async setup() {
    await super.setup();
    this.global.ofNode = { fetch, Headers, Request, Response, AbortController, AbortSignal };
  }
};
