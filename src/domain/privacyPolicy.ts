/**
 * Holds the privacy policy and retells it in a school's name. Sentences that name the product or
 * speak for its provider are constants, woven into the policy when the module loads. For a school,
 * `toldBy` pairs each constant with the school's wording, and `privacyPolicyFor` swaps them in
 * every heading and paragraph. The swap looks for the exact text, so such a sentence must enter
 * the policy through its constant; typed out by hand with any difference, it would stay as it is.
 */
export interface PolicySection {
  readonly heading: string;
  readonly paragraphs: readonly string[];
}

/** The day the policy last changed in a way that matters. A new day asks everybody to accept it again. */
export const PRIVACY_POLICY_VERSION = '2026-11-02';

/** Who answers questions about privacy. Each deployment sets its own address. */
export const PRIVACY_CONTACT_EMAIL = process.env.EXPO_PUBLIC_PRIVACY_EMAIL || 'privacy@vorl-rured.example';

// What a school tells in its own name is worded here once, so that both tellings stay in step.
const AREAS =
  'admissions, classes, timetables, attendance, marks, report cards, fees, messages, the library, transport and the work of the staff';
/**
 * A whole paragraph. `AREAS` is also used in the school's version, so a change to that list
 * reaches both.
 */
const WHO_WE_ARE = `Vorl Rured is the software that schools run their day with: ${AREAS}. It is used through our website and our app.`;
/**
 * Stands in the middle of a sentence, after a semicolon and before "and on its instructions", so
 * its counterpart begins with a small letter and has no full stop.
 */
const PROCESSOR = 'Vorl Rured processes it on the school’s behalf';
const NO_SMS = 'The Vorl Rured app never reads your text messages.';
/**
 * Only the subject of a sentence that goes on with "runs only on a phone"; the closing comma
 * belongs to it and its counterpart needs one too.
 */
const FORWARDER = 'A separate app, Vorl Zaderud Odedariro,';
/**
 * An opening clause, followed in the policy by "its records are returned to it or deleted". The
 * counterpart must lead into the same words.
 */
const LEAVING = 'When a school stops using Vorl Rured,';
/**
 * Closes a sentence that sends people to their school, so "it" is the school in both versions.
 */
const HELP = 'it can do that in Vorl Rured or ask us to help.';
/**
 * Takes in the address as the module loads, so the text that is searched for later is the same as
 * the one in the policy.
 */
const CONTACT = `Questions: ${PRIVACY_CONTACT_EMAIL}, or your school’s office.`;

/**
 * Sections are shown to the reader as they are ordered here. Text that a school could not say in
 * its own name belongs in a constant above with a pair in `toldBy`; plain text is repeated
 * unchanged on the school's pages. Quotation marks and apostrophes are the curved ones, which the
 * tests insist on.
 */
export const PRIVACY_POLICY: readonly PolicySection[] = [
  {
    heading: 'Who we are',
    paragraphs: [
      WHO_WE_ARE,
      `Each school decides what it keeps about its pupils, families and staff, and is responsible for it; ${PROCESSOR} and on its instructions. If you have a question about your records, please ask your school first.`,
    ],
  },
  {
    heading: 'What we collect',
    paragraphs: [
      'Account details: your name, your phone number or e-mail address, and your password. The password is stored only as a one-way hash, which nobody can read back.',
      'Your profile: your photograph, if you add one, and whom to call in an emergency.',
      'School records, which the school enters. About pupils these are such things as classes, attendance, marks, conduct, health notes and fees; about staff, such things as duties, attendance, leave and pay.',
      'What you send: messages, requests, homework and applications, with the files you attach to them.',
      'Security records: when you signed in and from which internet address, and a log of important actions.',
      'If you allow notifications, a token that lets them reach your device.',
    ],
  },
  {
    heading: 'Camera, photos and SMS',
    paragraphs: [
      'The camera and your photo library are used only when you choose to take or pick a picture.',
      `${NO_SMS} ${FORWARDER} runs only on a phone that a school uses to receive payments. It forwards only the bank’s messages, to confirm fee payments, and keeps nothing else.`,
    ],
  },
  {
    heading: 'How it is used',
    paragraphs: [
      'To run the school: to teach, to keep the register and the marks, to collect fees, and to keep families informed.',
      'To keep accounts safe: to notice a sign-in that is not yours, and to find out what happened when something goes wrong.',
      'To help schools when they ask for support, and to keep the service working.',
      'We never sell your information, and we never use it for advertising.',
    ],
  },
  {
    heading: 'Who can see it',
    paragraphs: [
      'Inside a school, people see what their role needs: teachers their own classes, families their own children, pupils their own records.',
      'Outside the school, information goes only to the companies that provide hosting and deliver e-mail and SMS for the service, or where the law requires it.',
      'Schools’ public websites and application forms are open to everybody. An application goes only to the school it is made to.',
    ],
  },
  {
    heading: 'How long it is kept',
    paragraphs: [
      `Records are kept for as long as the school keeps them. ${LEAVING} its records are returned to it or deleted.`,
      'Security records are kept for as long as they are needed to investigate a problem.',
    ],
  },
  {
    heading: 'Visits to the public pages',
    paragraphs: [
      'We count the visits to our own public pages and to those of the schools ourselves, without cookies and without storing anything in your browser. A one-way code that changes every day tells one visitor from another.',
      'The counts are kept for 13 months, and only our team sees them. When a page fails, the error and the address of the page are kept for 90 days.',
      'Pages behind the sign-in are not counted. Nothing is counted when your browser sends “Do Not Track” or “Global Privacy Control”.',
    ],
  },
  {
    heading: 'Keeping it safe',
    paragraphs: [
      'Information is encrypted on its way to and from your device, passwords are stored only as hashes, and each school’s information is kept apart from that of every other school. You can protect your account with two-step sign-in, and it is locked for a while after repeated failed sign-ins.',
    ],
  },
  {
    heading: 'Children',
    paragraphs: [
      'Pupils’ accounts are created by their school. A child’s information is managed by the school and can be seen by the guardians that the school has recorded for the child.',
    ],
  },
  {
    heading: 'Your choices and rights',
    paragraphs: [
      `You can see and correct your own profile yourself. To see, correct or delete anything else, ask your school; ${HELP}`,
      'You can turn off notifications and remove your profile photograph at any time.',
    ],
  },
  {
    heading: 'Changes and contact',
    paragraphs: [
      'When this policy changes in a way that matters, the app asks you to accept it again.',
      CONTACT,
    ],
  },
];

/**
 * What is needed of a school to retell the policy. The name goes into the text unaltered, and a
 * missing, null or empty address leaves just the office to turn to.
 */
export interface PolicySchool {
  name: string;
  contactEmail?: string | null;
}

/**
 * Pairs of our wording and the school's, applied from top to bottom. Each pair works on the result
 * of those before it, so a replacement should not contain a fragment that a later pair looks for.
 * With no address the last pair gives "Questions: the school’s office."; with one, the address and
 * ", or " come before "the school’s office".
 */
const toldBy = ({ name, contactEmail }: PolicySchool) => [
  [
    WHO_WE_ARE,
    `${name} runs its day on school-management software: ${AREAS}. It is used through this website and the school’s app.`,
  ],
  [PROCESSOR, 'the company that provides the software processes it on the school’s behalf'],
  [NO_SMS, 'The school’s app never reads your text messages.'],
  [FORWARDER, 'A separate app, the payment forwarder,'],
  [LEAVING, 'When the school stops using the software,'],
  [HELP, 'it can do that in the portal or ask the software provider to help.'],
  [CONTACT, `Questions: ${contactEmail ? `${contactEmail}, or ` : ''}the school’s office.`],
];

/** The policy as a school tells it on its own pages: under its own name, without the product's. */
export const privacyPolicyFor = (school?: PolicySchool | null): readonly PolicySection[] => {
  // Without a school the shared policy itself is returned, not a copy.
  if (!school) return PRIVACY_POLICY;
  // Built once for each call and used for all the texts. For example, the text of `LEAVING`
  // becomes "When the school stops using the software," and the rest of its paragraph is kept.
  const retold = toldBy(school);
  // Split and join take the school's name as it is; a replacement text would expand a "$&" in it.
  const retell = (text: string) =>
    retold.reduce((told, [ours, theirs]) => told.split(ours).join(theirs), text);
  // Makes new sections, so the shared policy keeps its own wording for the next caller. A text
  // that holds none of the fragments comes through unchanged, as the present headings do.
  return PRIVACY_POLICY.map(({ heading, paragraphs }) => ({
    heading: retell(heading),
    paragraphs: paragraphs.map(retell),
  }));
};
