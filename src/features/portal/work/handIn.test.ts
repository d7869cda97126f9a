/*
 * Pins down the rules for handing in: who may do it and what reason is given otherwise, what is
 * sent of a draft, the teacher's limits, and how an arrived hand-in is recognised. The cases
 * spread their changes over WORK, which can be handed in as it stands. Time is frozen because the
 * rules read the present moment themselves.
 */
import { afterAll, expect, test, vi } from 'vitest';
import type { ChildWork, Submission } from '@/client/endpoints/portal';
import {
  canHandIn,
  draftOf,
  handInBlocked,
  handInOf,
  holds,
  isComplete,
  isTooLong,
  wrongFile,
} from './handIn';

// At this moment WORK, due on the 25th at 14:00 UTC, has 32 hours left, while HOUR_AGO is past.
vi.useFakeTimers({ now: new Date('2026-11-24T06:00:00Z') });
afterAll(() => void vi.useRealTimers());

const HOUR_AGO = '2026-11-24T05:00:00.000Z';

const HANDED_IN: Submission = {
  status: 'SUBMITTED',
  score: null,
  feedback: null,
  submittedAt: HOUR_AGO,
  isLate: false,
  body: 'Seven metres',
  linkUrl: null,
  fileIds: ['plan'],
};
/**
 * Open to this account and without limits: an empty allowedFileTypes accepts every file, and a
 * null maxWords any length.
 */
const WORK: ChildWork = {
  id: 'measure',
  title: 'Measure your classroom',
  kind: 'HOMEWORK',
  subject: { id: 'mat', name: 'Mathematics' },
  dueAt: '2026-11-25T14:00:00.000Z',
  maxScore: 20,
  status: 'PUBLISHED',
  submissionKind: 'TEXT_OR_FILE',
  allowedFileTypes: [],
  maxFiles: 3,
  maxWords: null,
  allowsLate: false,
  isGroupWork: false,
  group: null,
  canSubmit: true,
  handedIn: false,
  isMissing: false,
  submission: null,
};
const GROUP = {
  name: 'The well',
  members: [
    { name: 'Sara', isLeader: false },
    { name: 'Dawit', isLeader: true },
  ],
};
/**
 * Keeps the text, files and time of HANDED_IN, so only the status and the score differ.
 */
const GRADED = { ...HANDED_IN, status: 'GRADED', score: 17 };

/**
 * Returns the key followed by the values, which shows both the message chosen and what was put
 * into it, as in "handIn.leaderHandsIn Dawit".
 */
const t = (key: string, values?: object) => [key, ...Object.values(values ?? {})].join(' ');

// Some cases break several rules at once and so fix the order of the reasons: work on paper that
// is also closed and past its date answers "onPaper", and closed work answers "closed" even though
// it allows lateness. False with null means that it can't be handed in and nothing is said about
// it, as with marked work.
test.each<[string, Partial<ChildWork>, can: boolean, reason: string | null]>([
  ['in time', {}, true, null],
  ['handed in already', { handedIn: true, submission: HANDED_IN }, true, null],
  ['marked', { submission: GRADED, status: 'CLOSED' }, false, null],
  ['on paper', { submissionKind: 'ON_PAPER', status: 'CLOSED', dueAt: HOUR_AGO }, false, 'handIn.onPaper'],
  ['closed', { status: 'CLOSED', allowsLate: true }, false, 'handIn.closed'],
  ['without a group', { isGroupWork: true, canSubmit: false }, false, 'handIn.noGroup'],
  [
    'led by another',
    { isGroupWork: true, group: GROUP, canSubmit: false },
    false,
    'handIn.leaderHandsIn Dawit',
  ],
  ['too late', { dueAt: HOUR_AGO }, false, 'handIn.noLate'],
  ['late, and taken', { dueAt: HOUR_AGO, allowsLate: true }, true, null],
  ['not this account’s', { canSubmit: false }, false, null],
])('work that is %s', (_, more, can, reason) => {
  const work = { ...WORK, ...more };
  expect([canHandIn(work), handInBlocked(work, t as never)]).toEqual([can, reason]);
});

const file = { id: 'photo', name: 'page.jpg' };

// A null in the last place means that the draft is incomplete. Blank text and links are left out
// of what is sent, but fileIds is there in each case, empty where the kind takes no files.
test.each<[ChildWork['submissionKind'], body: string, link: string, files: boolean, sent: object | null]>([
  ['TEXT', ' Seven ', '', true, { body: 'Seven', fileIds: [] }],
  ['TEXT', '  ', '', true, null],
  ['FILE', 'Seven', '', true, { fileIds: ['photo'] }],
  ['TEXT_AND_FILE', 'Seven', '', false, null],
  ['TEXT_AND_FILE', '', '', true, null],
  ['TEXT_OR_FILE', '', '', true, { fileIds: ['photo'] }],
  ['LINK', 'Seven', ' https://a.example ', true, { linkUrl: 'https://a.example', fileIds: [] }],
])(
  'what is sent of work that takes %s, with "%s", "%s" and a file: %s',
  (kind, body, link, hasFile, sent) => {
    const work = { ...WORK, submissionKind: kind };
    const draft = { body, link, files: hasFile ? [file] : [] };
    expect(isComplete(work, draft)).toBe(sent !== null);
    // handInOf gives an object for an incomplete draft too, so the content is compared only where
    // something would be sent.
    if (sent) expect(handInOf(work, draft)).toEqual(sent);
  },
);

test('the teacher’s limits: kinds of files in any writing, and words', () => {
  const work = { ...WORK, allowedFileTypes: ['.PDF', 'docx', 'jpg'], maxWords: 2 };
  const names = ['Report.pdf', 'essay.DOCX', 'scan.jpeg', 'notes', 'plan.gif'].map(name => ({ name }));
  // The first three pass: case and the leading dot are ignored, and "jpeg" counts as "jpg". A name
  // without a dot is taken whole as its ending, so "notes" is refused, and it is returned because
  // it comes before "plan.gif".
  expect(wrongFile(work, names)?.name).toBe('notes');
  expect(wrongFile(WORK, names)).toBeUndefined();
  const written = (body: string) => ({ body, link: '', files: [] });
  // Words are split at any run of whitespace, line breaks included: the first text has 2, which is
  // still within the limit, and the second has 3.
  expect([' a \n b ', 'a b c'].map(body => isTooLong(work, written(body)))).toEqual([false, true]);
});

test('a hand-in whose answer was lost is known by a new time and the same content', () => {
  // The work as it was before sending, already with an earlier hand-in. The draft made from it is
  // sent unchanged, so the content alone can't tell the new hand-in from the old.
  const before = { ...WORK, submission: HANDED_IN };
  const sent = handInOf(before, draftOf(before));
  const again = { ...HANDED_IN, submittedAt: '2026-11-24T06:00:00.000Z' };
  const arrived = (submission: Submission | null) => holds({ ...WORK, submission }, sent, before);
  // Same content but the same time as before: this is the earlier hand-in, so nothing new has
  // arrived.
  expect(arrived(HANDED_IN)).toBe(false);
  expect(arrived(again)).toBe(true);
  // A new time isn't enough either, since the stored text differs from what was sent.
  expect(arrived({ ...again, body: 'Eight metres' })).toBe(false);
});
