/*
 * Works out the language of the app and gives it, with a translator, to everything below the
 * provider. The wanted language follows in each render from the pick, the account and the device;
 * an effect loads its texts and only then makes it the language shown. Nothing is drawn until the
 * stored pick has been read, or has failed to be, and a first language is ready.
 */
import { createContext, use, useEffect, useState, type ReactNode } from 'react';
import { deviceLanguage } from '@/device/languages';
import { ownWords } from '@/device/ownWords';
import { secureStorage } from '@/device/store';
import { asLocale, loadTexts, textOf, type AppKey, type Checked, type Locale } from './catalogues';

export { LOCALES, LOCALE_NAMES, type Locale } from './catalogues';

/**
 * Picks already kept on devices are found under this key, so another name would lose them.
 */
const STORED_PICK = 'vorl.locale';

export type Translate = <Key extends string>(
  key: Checked<Key, AppKey>,
  values?: Record<string, string | number | null>,
) => string;

export type I18nContextValue = {
  locale: Locale;
  t: Translate;
  /** The user's own choice on this device. It outlives sign-out and goes before the account's language. */
  pick: (locale: Locale) => void;
  /**
   * A code that is not among LOCALES counts as none, just like null, and leaves the decision to
   * the device.
   */
  setAccountLocale: (code: string | null | undefined) => void;
};

const I18nContext = createContext<I18nContextValue | null>(null);

const translateInto =
  (locale: Locale): Translate =>
  (key, values) => {
    // The replacement is a function, so "$&" in a value stays as typed. Object.hasOwn keeps a
    // placeholder such as {constructor} from picking up an inherited property.
    const text = textOf('app', locale, key);
    if (!values) return text;
    return text.replace(/\{(\w+)\}/g, (placeholder, name) =>
      Object.hasOwn(values, name) ? String(values[name]) : placeholder,
    );
  };

/**
 * Gives everything below it the texts of one language. A change of language shows when its texts are
 * there: on the phone that is at once, in a browser after a short load during which the old language stays.
 */
export function I18nProvider({ children }: { children: ReactNode }) {
  const [devicePick, setDevicePick] = useState<Locale | null>(null);
  const [accountLocale, setAccount] = useState<Locale | null>(null);
  const [pickIsRead, setPickIsRead] = useState(false);
  const [locale, setLocale] = useState<Locale | null>(null);
  const wanted = devicePick ?? accountLocale ?? asLocale(deviceLanguage()) ?? 'en';

  // The stored pick is set before pickIsRead turns true, so the first load is already for the
  // right language. A failed read ends in the same place, only without a pick.
  useEffect(() => {
    secureStorage
      .get(STORED_PICK)
      .then(stored => setDevicePick(picked => picked ?? asLocale(stored)))
      .catch(() => {})
      .finally(() => setPickIsRead(true));
  }, []);

  // Going from 'am' to 'om' quickly starts two loads; the cleanup marks the first as overtaken, so
  // its late arrival cannot replace 'om'. A failed load keeps the language shown, or falls back to
  // English, which needs no loading.
  useEffect(() => {
    if (!pickIsRead) return;
    let overtaken = false;
    loadTexts(wanted).then(
      () => overtaken || setLocale(wanted),
      () => overtaken || setLocale(shown => shown ?? 'en'),
    );
    return () => {
      overtaken = true;
    };
  }, [wanted, pickIsRead]);

  // ownWords lives outside React and is changed in place, so whoever imported it keeps the same
  // object. The satisfies check makes the compiler report a word that is missing here.
  useEffect(() => {
    if (!locale) return;
    const t = translateInto(locale);
    Object.assign(ownWords, {
      understood: t('asking.understood'),
      picturesMissing: t('paper.picturesMissing'),
      picturesMissingDetail: t('paper.picturesMissingDetail'),
    } satisfies typeof ownWords);
  }, [locale]);

  if (!locale) return null;
  const value: I18nContextValue = {
    locale,
    t: translateInto(locale),
    // The language changes even if storing fails; the pick then lasts only as long as the provider
    // stays mounted.
    pick: picked => {
      setDevicePick(picked);
      secureStorage.set(STORED_PICK, picked).catch(() => {});
    },
    setAccountLocale: code => setAccount(asLocale(code)),
  };
  return <I18nContext value={value}>{children}</I18nContext>;
}

export function useI18n(): I18nContextValue {
  const value = use(I18nContext);
  if (!value) throw new Error('useI18n outside I18nProvider');
  return value;
}
