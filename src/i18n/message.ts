export type MessageValues = Record<string, unknown>;

const pluralRules = new Map<string, Intl.PluralRules | null>();

function pluralRulesFor(locale: string): Intl.PluralRules | null {
  let rules = pluralRules.get(locale);
  if (rules === undefined) {
    try {
      rules = new Intl.PluralRules(locale);
    } catch {
      rules = null; // the phone's own engine has none
    }
    pluralRules.set(locale, rules);
  }
  return rules;
}

function fallbackPlural(locale: string, n: number): string {
  const zeroIsOne = ['am', 'ti'].includes(locale.split('-')[0]);
  return n === 1 || (zeroIsOne && Math.trunc(n) === 0) ? 'one' : 'other';
}

/** The plural category of a number, "one" or "other" in the languages of the app. */
export const pluralOf = (locale: string, n: number): string =>
  pluralRulesFor(locale)?.select(n) ?? fallbackPlural(locale, n);

/** Where the group that opens at `start` closes; an unclosed one ends with the text. */
function groupEnd(text: string, start: number): number {
  let depth = 0;
  for (let at = start; at < text.length; at++) {
    if (text[at] === '{') depth++;
    if (text[at] === '}' && --depth === 0) return at;
  }
  return text.length - 1;
}

/** "one {# book} other {# books}" as a map from label to body. */
function readBranches(list: string): Map<string, string> {
  const branches = new Map<string, string>();
  let at = 0;
  for (let open = list.indexOf('{'); open >= 0; open = list.indexOf('{', at)) {
    const end = groupEnd(list, open);
    branches.set(list.slice(at, open).trim(), list.slice(open + 1, end));
    at = end + 1;
  }
  return branches;
}

function renderGroup(content: string, values: MessageValues, locale: string): string {
  const [nameText, typeText, ...rest] = content.split(',');
  const name = nameText.trim();
  const value = Object.hasOwn(values, name) ? values[name] : undefined;

  if (typeText === undefined) {
    if (value === undefined || value === null) return `{${name}}`;
    return value instanceof Date ? value.toLocaleDateString() : String(value);
  }

  const branches = readBranches(rest.join(','));
  const type = typeText.trim();
  if (type === 'plural') {
    const n = Number(value ?? 0);
    const branch = branches.get(`=${n}`) ?? branches.get(pluralOf(locale, n)) ?? branches.get('other') ?? '';
    return format(branch.replaceAll('#', String(n)), values, locale);
  }
  if (type === 'select') {
    return format(branches.get(String(value)) ?? branches.get('other') ?? '', values, locale);
  }
  return String(value ?? '');
}

/**
 * Fills a message: "{name}" takes a value, "{count, plural, =0 {none} one {# book} other {# books}}" and
 * "{kind, select, a {…} other {…}}" choose a branch. There is no escape sign.
 */
export function format(message: string, values: MessageValues = {}, locale = 'en'): string {
  let result = '';
  let at = 0;
  for (let open = message.indexOf('{'); open >= 0; open = message.indexOf('{', at)) {
    const end = groupEnd(message, open);
    result += message.slice(at, open) + renderGroup(message.slice(open + 1, end), values, locale);
    at = end + 1;
  }
  return result + message.slice(at);
}
