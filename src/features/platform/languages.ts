import type { Language, LocalizedText } from '@/client/endpoints/siteAdmin';
import { LOCALE_INFO } from '@/domain/locales';

export const LANGUAGES: readonly Language[] = ['en', 'am', 'om', 'ti'];

/** What a language is called; the code itself for one in which the service does not write. */
export const languageName = (code: string, words: 'nativeName' | 'englishName' = 'nativeName') =>
  LOCALE_INFO[LANGUAGES.find(language => language === code)!]?.[words] ?? code;

/** The text in the first language that has one. */
export const firstText = (texts: LocalizedText) =>
  LANGUAGES.map(language => texts[language]).find(Boolean) ?? '';

/** The texts with another wording in one language. An empty one is none, so that its readers get what stands in. */
export function withText(texts: LocalizedText, language: Language, text: string): LocalizedText {
  const { [language]: _, ...others } = texts;
  return text ? { ...others, [language]: text } : others;
}

/** "EN AM": the languages in which these texts say something. */
export function writtenIn(...texts: unknown[]): string {
  const codes = texts.flatMap(text =>
    LANGUAGES.filter(
      language => typeof text === 'object' && !!(text as LocalizedText | null)?.[language]?.trim(),
    ),
  );
  return [...new Set(codes)].join(' ').toUpperCase();
}
