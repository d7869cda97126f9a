/** What screens show where a value is missing. */
export const NOTHING = '—';

/** What there is to say, part by part on one line: "Grade 9 · 24 pupils". What is missing leaves no trace. */
export const dotted = (...parts: readonly (string | number | false | null | undefined)[]) =>
  parts.filter(Boolean).join(' · ');

/** One after the other. What is missing leaves no trace. */
export const sentences = (...each: readonly (string | false | null | undefined)[]) =>
  each.filter(Boolean).join(' ');

/** Words in a row, with the comma of the letters that they begin with. */
export const listed = (words: readonly string[]) =>
  words.join(/\p{Script=Ethiopic}/u.test(words[0] ?? '') ? '፣ ' : ', ');

/** "VICE_PRINCIPAL" as "Vice principal". */
export function humanise(word: string | null | undefined): string {
  if (!word) return NOTHING;
  const words = word.replace(/[_-]+/g, ' ').toLowerCase().trim();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

/** Words that are never broken at the end of a line, such as an amount inside a sentence. */
export const inOnePiece = (words: string) => words.replaceAll(' ', '\u00A0');

/** Below a list of which only the beginning is shown, with the way to the others. */
export const onlyTheFirst = (
  items: readonly unknown[],
  total: number,
  others = 'Search to find the others.',
) => (items.length < total ? `These are the first ${items.length}. ${others}` : undefined);

/** The same where the school sends no more than so many, and doesn't say how many there are. */
export const onlyTheFirstOf = (items: readonly unknown[], atMost: number) =>
  onlyTheFirst(items, items.length < atMost ? items.length : Infinity);

const SALUTATION = /^\s*(?:dear|hello|hi)\b[^,\r\n]*,\s*/i;

/** Many keyboards have no Ethiopic full stop, so people write two colons or two word separators. */
const isSentence = (paragraph: string) => /(?:[.!?።፧]|[:፡]{2})\s*$/.test(paragraph);

/** What a message says, on one line: without its salutation, its sign-off and its own title. */
export function messagePreview(body: string, title = ''): string {
  const paragraphs = body.replace(SALUTATION, '').split(/\n\s*\n/);
  const last = paragraphs.at(-1)?.trim() ?? '';
  // What follows a mere greeting, in whatever language, is the message itself.
  const mayBeSignOff = paragraphs
    .slice(0, -1)
    .some(paragraph => isSentence(paragraph) && paragraph.trim().length > last.length);
  if (mayBeSignOff && last.length <= 80 && !isSentence(last) && !/[:፦]$/.test(last)) paragraphs.pop();
  return withoutTitle(paragraphs.join('\n\n'), title.trim()).replace(/\s+/g, ' ').trim();
}

function withoutTitle(text: string, title: string): string {
  const rest = text.slice(title.length);
  if (!title || text.slice(0, title.length).toLowerCase() !== title.toLowerCase()) return text;
  const cutsAWord = /[\p{L}\p{M}\p{N}]$/u.test(title) && /^['’]?[\p{L}\p{M}\p{N}]/u.test(rest);
  return cutsAWord ? text : rest.replace(/^[\s.:—–-]+/, '');
}

/** Whether a word such as "Memberships" would break in the middle of a narrow column. */
export const hasLongWord = (label: string) => /\S{11}/.test(label);
