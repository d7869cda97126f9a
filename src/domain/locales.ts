/*
 * Holds the known languages and works out which one to use for a person. The codes, names and
 * active list are combined once, when the module loads, into lookup tables, so those constants
 * must stand above the tables that read them. At run time a stored value goes through `asLocale`,
 * which falls back to the default, while a browser's header goes through `negotiateLocale`, which
 * returns null when nothing fits. Both accept active languages only.
 */
import { type ValueOf } from './words';

/** The languages that the system knows. */
export const Locale = {
  ENGLISH: 'en',
  AMHARIC: 'am',
  AFAAN_OROMO: 'om',
  TIGRINYA: 'ti',
  SOMALI: 'so',
  SIDAMA: 'sid',
  AFAR: 'aa',
} as const;
export type Locale = ValueOf<typeof Locale>;

export interface LocaleInfo {
  readonly code: Locale;
  readonly nativeName: string;
  readonly englishName: string;
  /** Written in the Ethiopic script. */
  readonly isEthiopic: boolean;
  /** The language tag for formatting. */
  readonly tag: string;
  readonly isActive: boolean;
}

/** The languages that people can choose. */
export const ACTIVE_LOCALES: readonly Locale[] = ['en', 'am', 'om', 'ti'];
/**
 * The same array typed as plain strings, so that `includes` takes a string not yet known to be a
 * locale.
 */
export const ACTIVE_LOCALE_CODES: readonly string[] = ACTIVE_LOCALES;
export const DEFAULT_LOCALE: Locale = 'en';

/** Where a web request carries the language that was chosen. */
export const LOCALE_COOKIE = 'NEXT_LOCALE';
export const LOCALE_HEADER = 'x-vorl-locale';

const ETHIOPIC = true;

/**
 * The mapped type makes a language without names a compile error.
 */
const NAMES: { readonly [L in Locale]: [nativeName: string, englishName: string, isEthiopic?: boolean] } = {
  en: ['English', 'English'],
  am: ['አማርኛ', 'Amharic', ETHIOPIC],
  om: ['Afaan Oromoo', 'Afaan Oromoo'],
  ti: ['ትግርኛ', 'Tigrinya', ETHIOPIC],
  so: ['Soomaali', 'Somali'],
  sid: ['Sidaamu Afoo', 'Sidaama'],
  aa: ['Qafar af', 'Afar'],
};

/**
 * English is tagged en-GB; the others join their code to ET, so om becomes om-ET.
 */
const infoOf = (code: Locale): LocaleInfo => {
  const [nativeName, englishName, isEthiopic = false] = NAMES[code];
  const tag = code === 'en' ? 'en-GB' : `${code}-ET`;
  return { code, nativeName, englishName, isEthiopic, tag, isActive: ACTIVE_LOCALES.includes(code) };
};

const LOCALES = Object.values(Locale);

/**
 * `Object.fromEntries` loses the exact keys, hence the cast; it holds because `LOCALES` lists
 * every value of `Locale`.
 */
export const LOCALE_INFO = Object.fromEntries(LOCALES.map(code => [code, infoOf(code)])) as {
  readonly [L in Locale]: LocaleInfo;
};

/** Each language's name in the language itself. */
export const LOCALE_LABEL = Object.fromEntries(LOCALES.map(code => [code, NAMES[code][0]])) as {
  readonly [L in Locale]: string;
};

/**
 * Follows the order of `ACTIVE_LOCALES`, which is thus the order of choice.
 */
export const SELECTABLE_LOCALES: readonly LocaleInfo[] = ACTIVE_LOCALES.map(code => LOCALE_INFO[code]);

export const isActiveLocale = (value: unknown): value is Locale =>
  (ACTIVE_LOCALES as readonly unknown[]).includes(value);

export const asLocale = (value: unknown): Locale => (isActiveLocale(value) ? value : DEFAULT_LOCALE);

/**
 * "EN-gb;q=0.5" gives language en and quality 0.5. A missing quality counts as 1, and one that is
 * no number becomes NaN, which the caller filters out.
 */
function readPreference(entry: string): { language: string; quality: number } {
  const [range, ...parameters] = entry.split(';').map(piece => piece.trim());
  const quality = parameters.find(parameter => parameter.startsWith('q='));
  return {
    language: range.toLowerCase().split('-')[0],
    quality: quality === undefined ? 1 : parseFloat(quality.slice(2)),
  };
}

/** The active language that a browser's Accept-Language header likes best. */
export function negotiateLocale(header: string | null | undefined): Locale | null {
  // The sort is stable, so equal qualities stay in the order of the header.
  const preferences = (header ?? '')
    .split(',')
    .map(readPreference)
    .filter(({ quality }) => Number.isFinite(quality) && quality > 0)
    .sort((a, b) => b.quality - a.quality);
  return preferences.map(({ language }) => language).find(isActiveLocale) ?? null;
}
