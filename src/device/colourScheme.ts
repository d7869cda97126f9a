import { Appearance, useColorScheme } from 'react-native';

export type ColourScheme = 'light' | 'dark';

/** Makes the whole app light or dark; null lets the device's own setting through. */
export const overrideColourScheme = (scheme: ColourScheme | null) =>
  Appearance.setColorScheme(scheme ?? 'unspecified');

export const useColourScheme = (): ColourScheme => (useColorScheme() === 'dark' ? 'dark' : 'light');
