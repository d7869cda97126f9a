import type { BroadcastDraft } from '@/client/endpoints/emailAdmin';
import type { LocalizedText, MarketingPost } from '@/client/endpoints/siteAdmin';
import { WEB_URL } from '@/client/server';
import { LANGUAGES, withText } from '../languages';

/** How much each text of a broadcast holds in one language. */
export const LONGEST = { subject: 200, preheader: 200, body: 20_000, buttonLabel: 60 };

/** How a message begins. */
export const GREETING = 'Hello {{name}},';

const READ_ON: LocalizedText = {
  en: 'Read it on our website',
  am: 'በድረ ገጻችን ያንብቡ',
  om: 'Marsariitii keenya irratti dubbisaa',
  ti: 'ኣብ መርበብና ኣንብቡ',
};

export const articleAddress = (slug: string) => `${WEB_URL}/news/${slug}`;

/** Cut to what its field holds, but not through a character of two parts. */
const cut = (text: string, longest: number) => text.slice(0, longest).replace(/[\uD800-\uDBFF]$/, '');

const inEach = (textIn: (language: keyof LocalizedText) => string | undefined, longest: number) =>
  LANGUAGES.reduce<LocalizedText>(
    (texts, language) => withText(texts, language, cut(textIn(language) ?? '', longest)),
    {},
  );

/** A broadcast that tells what an article says, and leads to it. */
export const draftFrom = ({
  slug,
  title,
  summary,
  body,
}: Pick<MarketingPost, 'slug' | 'title' | 'summary' | 'body'>): Partial<BroadcastDraft> => ({
  subject: inEach(language => title[language], LONGEST.subject),
  preheader: inEach(language => summary[language], LONGEST.preheader),
  body: inEach(language => {
    const texts = [summary[language]?.trim(), body[language]?.trim()].filter(Boolean);
    return texts.length ? [GREETING, ...texts].join('\n\n') : undefined;
  }, LONGEST.body),
  buttonLabel: READ_ON,
  buttonUrl: articleAddress(slug),
});
