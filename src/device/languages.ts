import { getLocales } from 'expo-localization';

/** The language that comes first in the device's own list, such as "am" for Amharic as spoken in Ethiopia. */
export const deviceLanguage = (): string | null => getLocales()[0].languageCode;
