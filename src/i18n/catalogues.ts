import appEnglish from './texts/app/en.json';
import ownEnglish from './texts/own/en.json';
import webEnglish from './texts/web/en.json';

/** The languages of the app, in the order of every language picker. */
export const LOCALES = ['en', 'am', 'om', 'ti'] as const;
export type Locale = (typeof LOCALES)[number];

export const LOCALE_NAMES: Record<Locale, string> = {
  en: 'English',
  am: 'አማርኛ',
  om: 'Afaan Oromoo',
  ti: 'ትግርኛ',
};

export const asLocale = (code: string | null | undefined): Locale | null =>
  LOCALES.find(locale => locale === code) ?? null;

type Catalogues = { app: unknown; web: unknown };

/**
 * Which texts `app` and `web` hold is agreed with others. What this app says besides stands in `own`, whose groups have
 * names of their own and are read like those of `app`.
 */
const catalogues = <App extends object, Own extends object, Web>(app: App, own: Own, web: Web) => ({
  app: { ...app, ...own },
  web,
});
const english = catalogues(appEnglish, ownEnglish, webEnglish);

/** English stands in for every text that another language lacks, so it is always at hand. */
const loaded: Partial<Record<Locale, Catalogues>> = { en: english };

const files: Record<Exclude<Locale, 'en'>, () => Promise<{ default: object }[]>> = {
  am: () =>
    Promise.all([
      import('./texts/app/am.json'),
      import('./texts/own/am.json'),
      import('./texts/web/am.json'),
    ]),
  om: () =>
    Promise.all([
      import('./texts/app/om.json'),
      import('./texts/own/om.json'),
      import('./texts/web/om.json'),
    ]),
  ti: () =>
    Promise.all([
      import('./texts/app/ti.json'),
      import('./texts/own/ti.json'),
      import('./texts/web/ti.json'),
    ]),
};

export async function loadTexts(locale: Locale): Promise<void> {
  if (locale === 'en' || loaded[locale]) return;
  const [app, own, web] = await files[locale]();
  loaded[locale] = catalogues(app.default, own.default, web.default);
}

/** The text under a dotted key. A key that names a group, or goes on past a text, has none. */
function find(catalogue: unknown, key: string): string | undefined {
  let node = catalogue;
  for (const name of key.split('.')) {
    if (typeof node !== 'object' || node === null || !Object.hasOwn(node, name)) return undefined;
    node = (node as Record<string, unknown>)[name];
  }
  return typeof node === 'string' ? node : undefined;
}

export const textOf = (catalogue: keyof Catalogues, locale: Locale, key: string): string =>
  find(loaded[locale]?.[catalogue], key) ?? find(loaded.en?.[catalogue], key) ?? key;

export const hasText = (catalogue: keyof Catalogues, key: string): boolean =>
  find(loaded.en?.[catalogue], key) !== undefined;

type Keys<Node> = {
  [Name in keyof Node & string]: Node[Name] extends string
    ? Name
    : Node[Name] extends readonly unknown[]
      ? `${Name}.${string}`
      : `${Name}.${Keys<Node[Name]>}`;
}[keyof Node & string];

type Inside<Node, Path extends string> = Path extends `${infer Name}.${infer Rest}`
  ? Inside<Node[Name & keyof Node], Rest>
  : Node[Path & keyof Node];

export type AppKey = Keys<typeof english.app>;
export type WebKey<Namespace extends string = ''> = Keys<
  Namespace extends '' ? typeof webEnglish : Inside<typeof webEnglish, Namespace>
>;

/** A key written out in the code must exist; one put together at run time may be any text. */
export type Checked<Key extends string, Known extends string> =
  Record<never, never> extends Record<Key, 1> ? Key : Known;
