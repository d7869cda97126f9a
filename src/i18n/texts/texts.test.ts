import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { LOCALES, LOCALE_NAMES } from '../catalogues';

type Texts = Record<string, string>;

/** Every text under its dotted key, in the order of the file. */
function flatten(node: unknown, path: string[] = []): [string, string][] {
  if (typeof node === 'string') return [[path.join('.'), node]];
  return Object.entries(node as object).flatMap(([name, below]) => flatten(below, [...path, name]));
}
const read = (catalogue: string, locale: string): Texts =>
  Object.fromEntries(
    flatten(JSON.parse(readFileSync(new URL(`${catalogue}/${locale}.json`, import.meta.url), 'utf8'))),
  );

/** Identifiers and clock times among the texts of the website. */
const isCode = (key: string) => /^marketing\..*\.(key|id|time)$/.test(key);

/** Names and signs that are written in Latin letters in every language. */
const LATIN_NAMES =
  /Vorl Exam Lock|More info|Run anyway|Settings|Install|Google Authenticator|Authy|your-school\.vorl\.example|https:\/\/|<\/?strong>|\b(JPE?G|PNG|WebP|PDF|MB|AI|ISBN|GPA|COPY)\b/g;

/** Texts that are a name, and so may read the same in Afaan Oromoo as in English. */
const SAME_IN_OROMO =
  /^(Afaan Oromoo|Android|Fikir Eske Mekabir|GitHub|GPA|ICT|iPhone|LinkedIn|PDF|SMS|Telegram|telebirr|WhatsApp|Windows|X)$/;

/** Where the count is plural in English and stands in one fixed sentence in the other languages. */
const PLURAL_IN_ENGLISH_ONLY = new Set([
  'portal.reveal.hint',
  'portal.library.waitingCount',
  'practice.pubSubjectLine',
  'lessonNow.startsIn',
  'lessonNow.minutesLeft',
]);

/** What a text is filled with: "{name}" gives "name", a plural or select also its branches. */
const holes = (text: string) =>
  [...text.matchAll(/\{(\w+)(?:\}|, (\w+), ((?:[^{}]+\{[^{}]*\})+)\})/g)]
    .map(([, name, kind, branches]) =>
      kind ? `${name} ${kind} ${branches.replaceAll(/\{[^{}]*\}/g, '').split(/\s+/).join(' ')}` : name,
    )
    .sort();

/** The words of a text, without the names and labels of what it is filled with. */
const words = (text: string) =>
  text
    .replaceAll(/\{\w+, \w+,|(?<=[,}]\s*)(=\d+|one|other) (?=\{)/g, ' ')
    .replaceAll(/\{\w+\}/g, ' ')
    .replaceAll(LATIN_NAMES, ' ');

const wrongKeys = (texts: Texts, isWrong: (text: string, key: string) => boolean) =>
  Object.entries(texts)
    .filter(([key, text]) => !isCode(key) && isWrong(text, key))
    .map(([key, text]) => `${key}: ${text}`);

const languages = ['app', 'own', 'web'].flatMap(catalogue =>
  LOCALES.filter(locale => locale !== 'en').map(locale => ({
    catalogue,
    locale,
    language: LOCALE_NAMES[locale],
    english: read(catalogue, 'en'),
    texts: read(catalogue, locale),
  })),
);

test.each([
  ['app', 798, '0ebf9419ac0dfbb5f5ac42975978699db14a3ee5'],
  ['web', 2098, '4a411dab7ebd9b228f3a4e28d4fca6c66f0b0e7d'],
])('%s holds the %i keys that are agreed with others; a new one goes into own/', (catalogue, count, sum) => {
  const keys = Object.keys(read(catalogue, 'en'));
  expect(keys).toHaveLength(count);
  expect(createHash('sha1').update(keys.join('\n')).digest('hex')).toBe(sum);
});

test('own groups take no name from app', () => {
  const groups = (catalogue: string) => Object.keys(read(catalogue, 'en')).map(key => key.split('.')[0]);
  expect(groups('own').filter(group => groups('app').includes(group))).toEqual([]);
});

describe.each(languages)(
  '$catalogue texts in $language',
  ({ locale, english, texts }) => {
    test('have the keys of the English ones, in their order', () => {
      expect(Object.keys(texts)).toEqual(Object.keys(english));
    });

    test('are filled with the same values and branches', () => {
      const expected = (key: string) =>
        PLURAL_IN_ENGLISH_ONLY.has(key) ? [holes(english[key])[0].split(' ')[0]] : holes(english[key]);
      expect(
        wrongKeys(texts, (text, key) => [...new Set(holes(text))].join() !== [...new Set(expected(key))].join()),
      ).toEqual([]);
    });

    test('are written in the letters and signs of the language', () => {
      const foreign = ['am', 'ti'].includes(locale)
        ? /\p{Script=Latin}|[፩-፼]|\p{Script=Ethiopic}{3}[.,;:](\s|$)/u
        : /\p{Script=Ethiopic}|\b(the|and|you|your|with|for|are|not)\b/iu;
      expect(wrongKeys(texts, text => foreign.test(words(text)) || /^\s|\s$| {2}/.test(text))).toEqual([]);
    });

    test('are not left in English', () => {
      expect(
        wrongKeys(
          texts,
          (text, key) => text === english[key] && /\p{Script=Latin}/u.test(words(text)) && !SAME_IN_OROMO.test(text),
        ),
      ).toEqual([]);
      expect(Object.keys(texts).filter(key => isCode(key) && texts[key] !== english[key])).toEqual([]);
    });
  },
);
