import { useI18n } from './app';
import { hasText, textOf, type Checked, type WebKey } from './catalogues';
import { format, type MessageValues } from './message';

export { format, pluralOf } from './message';

export type WebTranslate<Namespace extends string = ''> = {
  <Key extends string>(key: Checked<Key, WebKey<Namespace>>, values?: MessageValues): string;
  /** Whether there is such a text at all: asked for the codes of the server, which may be newer than the app. */
  has: (key: string) => boolean;
};

/** The translator for the texts that the app shares with the service's website. */
export function useWebT<Namespace extends string = ''>(namespace?: Namespace): WebTranslate<Namespace> {
  const { locale } = useI18n();
  const fullKey = (key: string) => (namespace ? `${namespace}.${key}` : key);
  return Object.assign(
    (key: string, values?: MessageValues) => format(textOf('web', locale, fullKey(key)), values, locale),
    { has: (key: string) => hasText('web', fullKey(key)) },
  );
}

/** By these names code that is shared with the school website reaches the translator and the language. */
export const useTranslations = useWebT;
export const useLocale = () => useI18n().locale;
