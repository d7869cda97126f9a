import * as SecureStore from 'expo-secure-store';

/** Readable from the first unlock after a restart, and from then on also while the phone is locked. */
const options = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK };

/** The only place on the phone for what outlives a run: short texts under keys that begin "vorl.". */
export const secureStorage = {
  get: (key: string): Promise<string | null> => SecureStore.getItemAsync(key, options),
  set: (key: string, value: string): Promise<void> => SecureStore.setItemAsync(key, value, options),
  remove: (key: string): Promise<void> => SecureStore.deleteItemAsync(key, options),
};
