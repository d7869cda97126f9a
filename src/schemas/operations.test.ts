/*
 * Pins down how input for elections, clubs, stock and former pupils is read. A row given to reads
 * pairs an input with the value that must come out, or with a list of messages written as the
 * field's path and its text. Rows spread a shared base object, so what a row varies stands out.
 */
import {
  clubDecisionSchema,
  createAlumniSchema,
  createClubSchema,
  createElectionSchema,
  electionCandidateSchema,
  joinClubManySchema,
  updateClubSchema,
  updateElectionSchema,
  updateInventoryItemSchema,
} from './operations';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

const election = { academicYearId: ID, title: 'Council', opensAt: '2026-10-01T06:00:00.000Z' };
// Equal times are refused too, not just a close before the opening. In the last row 09:00 at
// +03:00 is a real instant, but z.iso.datetime() takes no offset by default.
reads('an election', createElectionSchema, [
  [
    { ...election, closesAt: '2026-10-02T06:00:00.000Z' },
    {
      ...election,
      closesAt: '2026-10-02T06:00:00.000Z',
      kind: 'OTHER',
      electorate: 'STUDENTS',
      gradeLevelIds: [],
    },
  ],
  [{ ...election, closesAt: election.opensAt }, ['closesAt: An election cannot close before it opens.']],
  [{ ...election, closesAt: '2026-10-02T09:00:00+03:00' }, ['closesAt: Invalid ISO datetime']],
]);
// The year is dropped, and no defaults appear for kind, electorate or gradeLevelIds, so a change
// holds just what was sent.
reads('a changed election', updateElectionSchema, [
  [{ academicYearId: ID, closesAt: election.opensAt }, { closesAt: election.opensAt }],
]);

const WHO = ['studentId: A candidate is a pupil or a member of staff, not both and not neither.'];
// Null counts as not given, so two nulls fail as "neither"; both failures are reported under
// studentId.
reads('a candidate', electionCandidateSchema, [
  [
    { displayName: 'Almaz', staffUserId: ID },
    { displayName: 'Almaz', staffUserId: ID },
  ],
  [{ displayName: 'Almaz', studentId: ID, staffUserId: ID }, WHO],
  [{ displayName: 'Almaz', studentId: null, staffUserId: null }, WHO],
]);

const emptied = { description: null, meetingSchedule: null, meetingPlace: null, capacity: null };
// Null has to survive as null, since it is how a form says that a field was emptied.
reads('a club with emptied fields', createClubSchema, [
  [
    { name: 'Chess', code: 'CHESS', ...emptied },
    { name: 'Chess', code: 'CHESS', ...emptied, category: 'OTHER', gradeLevelIds: [], feePerTerm: '0' },
  ],
]);
reads('a changed club', updateClubSchema, [
  [
    { ...emptied, isActive: false },
    { ...emptied, isActive: false },
  ],
]);

const joining = { academicYearId: ID, joinedOn: '2026-09-15', role: 'MEMBER' };
// A stray studentId is dropped in favour of the list. The 201 copies of one id break the limit of
// 200, so duplicates count towards it.
reads('new members', joinClubManySchema, [
  [
    { ...joining, studentIds: [ID], studentId: ID },
    { ...joining, studentIds: [ID] },
  ],
  [
    { ...joining, joinedOn: '2026-9-15', studentIds: [] },
    ['joinedOn: Use a date such as 2026-09-15', 'studentIds: Choose at least one student'],
  ],
  [{ ...joining, studentIds: Array(201).fill(ID) }, ['studentIds: No more than 200 at once']],
]);

reads('the answer to an application', clubDecisionSchema, [
  [{ decision: 'ACCEPTED' }, { decision: 'ACCEPTED' }],
  [{ decision: 'DECLINED' }, ['note: Say why, in a few words. The pupil is shown it.']],
]);

// The opening quantity belongs to a new item, so a change that sends it loses it without an error.
reads('a changed stock item', updateInventoryItemSchema, [
  [{ openingQuantity: 5, reorderLevel: 2 }, { reorderLevel: 2 }],
]);

const alumna = { firstName: 'Sara', lastName: 'Haile', graduationYear: 2018 };
// The address comes out trimmed and in lower case. A data: link is refused although it parses as a
// URL.
reads('a former pupil', createAlumniSchema, [
  [
    { ...alumna, email: ' Sara@Mail.example ' },
    {
      ...alumna,
      email: 'sara@mail.example',
      country: 'ET',
      consentToContact: false,
      willingToMentor: false,
    },
  ],
  [
    { ...alumna, country: 'ETH', linkedinUrl: 'data:text/html,x' },
    ['country: Too big: expected string to have exactly 2 characters', 'linkedinUrl: Invalid URL'],
  ],
]);
