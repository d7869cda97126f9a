/** "contactPhone" and "bands.2.contactPhone" are both called "Contact phone", and "heightCm" is the "Height". */
function nameOf(field = '') {
  const words = (field.split('.').findLast(part => !/^\d+$/.test(part)) ?? '')
    .replace(/(?<=[a-z])(?:Ids?|C|Cm|Kg|Km)$/, '')
    .replace(/([A-Z])/g, ' $1')
    .toLowerCase()
    .trim();
  return words ? words.charAt(0).toUpperCase() + words.slice(1) : 'This';
}

const KINDS: Record<string, string> = {
  number: 'must be a number',
  int: 'must be a whole number',
  date: 'must be a date',
};
const UNITS: Record<string, string> = { string: 'characters', array: 'entries' };

type Wording = [technical: RegExp, plain: (...found: string[]) => string];

/** What the school's checks say of a field where nobody has written a sentence of their own. */
const WORDINGS: readonly Wording[] = [
  [/^Invalid input: expected \w+, received (?:undefined|null)$/, () => 'is missing'],
  [/^Invalid input: expected (\w+), received/, kind => KINDS[kind!] ?? 'is not what it should be'],
  [/^Too (?:small|big): expected (\w+) to have exactly (\d+)/, (of, count) => `needs ${count} ${UNITS[of!]}`],
  [/^Too small: expected string to have >=1 /, () => 'is missing'],
  [/^Too small: expected array to have >=1 /, () => 'needs at least one entry'],
  [/^Too small: expected (\w+) to have >=(\d+)/, (of, count) => `needs at least ${count} ${UNITS[of!]}`],
  [/^Too big: expected (\w+) to have <=(\d+)/, (of, count) => `takes at most ${count} ${UNITS[of!]}`],
  [/^Too small: expected \w+ to be >=(\S+)$/, least => `must be ${least} or more`],
  [/^Too small: expected \w+ to be >(\S+)$/, limit => `must be more than ${limit}`],
  [/^Too big: expected \w+ to be <=(\S+)$/, most => `must be ${most} or less`],
  [/^Too big: expected \w+ to be <(\S+)$/, limit => `must be less than ${limit}`],
  [/^Invalid email address$/, () => 'is no e-mail address'],
  [/^Invalid URL$/, () => 'is no web address'],
  [/^Invalid (?:UUID|option\b|input\b|ISO|string\b|number\b)/, () => 'is not what it should be'],
];

/** A message of the school's about a field, as somebody at a desk would say it. */
export function inPlainWords(message: string, field?: string): string {
  for (const [technical, plain] of WORDINGS) {
    const found = technical.exec(message);
    if (found) return `${nameOf(field)} ${plain(...found.slice(1))}.`;
  }
  return message;
}
