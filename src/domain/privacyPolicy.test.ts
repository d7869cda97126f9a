/*
 * Guards the wording of the privacy policy in both its tellings. The service's own text is held
 * against a table of headings and phrases, in order. A school's telling is then searched for
 * traces of the service that the replacements did not reach. A reworded paragraph can therefore
 * fail here although the code is unchanged.
 */
import { expect, it } from 'vitest';
import { PRIVACY_CONTACT_EMAIL, PRIVACY_POLICY, privacyPolicyFor } from './privacyPolicy';

/**
 * Returns the paragraphs themselves rather than a yes or no, so a failing test prints the text to
 * be changed.
 */
const paragraphsWith = (words: RegExp, policy: typeof PRIVACY_POLICY) =>
  policy.flatMap(section => section.paragraphs).filter(paragraph => words.test(paragraph));
/**
 * One paragraph to a line, which lets the patterns below use a line break to find where the last
 * one starts.
 */
const textOf = (policy: typeof PRIVACY_POLICY) => policy.flatMap(section => section.paragraphs).join('\n');

/** What people are promised, and where they find it. */
const PROMISES: readonly [heading: string, ...promises: string[]][] = [
  ['Who we are', 'Each school decides what it keeps', 'ask your school first'],
  [
    'What we collect',
    'password is stored only as a one-way hash',
    'health notes',
    'internet address',
    'token',
  ],
  [
    'Camera, photos and SMS',
    'only when you choose to take or pick a picture',
    'never reads your text messages',
    'only the bank’s messages, to confirm fee payments, and keeps nothing else',
  ],
  ['How it is used', 'never sell your information', 'never use it for advertising'],
  [
    'Who can see it',
    'families their own children',
    'where the law requires it',
    'only to the school it is made to',
  ],
  ['How long it is kept', 'returned to it or deleted'],
  ['Visits to the public pages', 'without cookies', '13 months', '90 days', '“Do Not Track”'],
  [
    'Keeping it safe',
    'encrypted on its way',
    'two-step sign-in',
    'kept apart from that of every other school',
  ],
  ['Children', 'created by their school', 'guardians that the school has recorded'],
  ['Your choices and rights', 'see and correct your own profile', 'turn off notifications'],
  [
    'Changes and contact',
    'asks you to accept it again',
    `Questions: ${PRIVACY_CONTACT_EMAIL}, or your school’s office.`,
  ],
];

// `PROMISES` is matched to the policy by position, so the headings are compared first; a section
// that is added or moved needs the same change in the table.
it('promises what people rely on, each under its heading', () => {
  expect(privacyPolicyFor()).toBe(PRIVACY_POLICY);
  expect(PRIVACY_POLICY.map(({ heading }) => heading)).toEqual(PROMISES.map(([heading]) => heading));
  for (const [index, [, ...promises]] of PROMISES.entries()) {
    // A string given to `toMatch` is looked for as it stands, so full stops in a promise are not
    // wildcards.
    for (const promise of promises) expect(textOf([PRIVACY_POLICY[index]])).toMatch(promise);
  }
  expect(paragraphsWith(/['"]/, PRIVACY_POLICY), 'to be typed with ’ and “ ”').toEqual([]);
});

// The "$&" in the name would turn into the replaced text if the policy were retold with a plain
// string replacement.
it('tells a school’s policy without the name and the address of the service', () => {
  const policy = privacyPolicyFor({ name: 'Lucy $& School', contactEmail: 'office@lucy.example' });
  const text = textOf(policy);
  expect(text).toMatch(/^Lucy \$& School runs its day on school-management software: /);
  expect(text).toMatch(/\nQuestions: office@lucy\.example, or the school’s office\.$/);
  expect(paragraphsWith(/vorl|zaderud|ask us/i, policy), 'to be worded anew in `toldBy`').toEqual([]);
  expect(text).not.toContain(PRIVACY_CONTACT_EMAIL);
  expect(policy.map(section => section.heading)).toEqual(PRIVACY_POLICY.map(section => section.heading));
});

// An empty address must read like a missing one, without a leading ", or".
it.each([undefined, ''])('sends questions to the office when the address is %j', contactEmail => {
  expect(textOf(privacyPolicyFor({ name: 'Lucy School', contactEmail }))).toMatch(
    /\nQuestions: the school’s office\.$/,
  );
});
