/*
 * Sets up two elections for a school: one among the students that is still open, and one for the
 * best teacher whose result is out. Who has voted and how many votes each candidate has are kept
 * apart, so the two must agree in number only. All times are counted from the school's own clock,
 * which keeps the open election open whenever the data is built.
 */
import type { Form } from '@/client/adapter';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { fullName } from './people';
import { perSchool } from './perSchool';

type Sent = Form<'createElection'>;

export interface Candidate {
  id: string;
  displayName: string;
  subtitle: string | null;
  statement: string | null;
  /**
   * Null while the candidate stands. Whoever withdraws stays in the list, and so do their votes.
   */
  withdrawnAt: string | null;
}

export interface Election {
  id: string;
  title: string;
  description: string | null;
  kind: NonNullable<Sent['kind']>;
  electorate: NonNullable<Sent['electorate']>;
  status: 'DRAFT' | 'OPEN' | 'CLOSED' | 'PUBLISHED';
  opensAt: string;
  closesAt: string;
  publishedAt: string | null;
  candidates: Candidate[];
  /** The accounts that have voted: who they are, never for whom. */
  voters: Set<string>;
  /** Votes by candidate. Nothing ties them to a voter. */
  box: Map<string, number>;
}

export const electionsOf = perSchool(({ records, now }): Election[] => {
  const { pupils, staff, accounts } = records;
  // Takes the first `count` accounts with the role, leaving out addresses such as student@ or
  // teacher12@, so those accounts have not voted yet. With fewer accounts than `count` the set
  // would be smaller than the votes in the box.
  const voters = (role: string, count: number) =>
    new Set(
      accounts
        .filter(({ roles, email }) => roles.includes(role) && !/^(student|teacher)\d*@/.test(email))
        .slice(0, count)
        .map(({ id }) => id),
    );
  const candidate = (name: string, subtitle: string, statement: string | null = null): Candidate => ({
    id: idOf('candidate', name),
    displayName: name,
    subtitle,
    statement,
    withdrawnAt: null,
  });
  // Takes a time of day at UTC+3 and gives it in UTC: 08:00 becomes 05:00Z on the same day.
  const at = (days: number, time: string) =>
    new Date(`${daysAfter(now(), days)}T${time}:00+03:00`).toISOString();
  const teachers = staff.filter(({ jobTitle }) => jobTitle === 'Teacher');

  // The pupils are picked by position, and the grades beside them are plain text. If the order of
  // the pupils changes, both need another look.
  const council = [
    candidate(
      fullName(pupils[531]),
      'Grade 11A',
      'A longer second break, and a tap that works on every floor.',
    ),
    candidate(
      fullName(pupils[548]),
      'Grade 11A',
      'I will ask every class, every month, and write down what you say.',
    ),
    candidate(fullName(pupils[569]), 'Grade 12A'),
  ];
  // Falls after the opening two days ago, which is why this candidate can hold a vote.
  council[2].withdrawnAt = ago(now(), '1d 15:00');
  const best = [candidate(fullName(teachers[4]), 'Physics'), candidate(fullName(teachers[9]), 'English')];

  // The votes in each box add up to the number of voters: 31 + 25 + 1 = 57, and 24 + 16 = 40.
  // Change them together.
  return [
    {
      id: idOf('election', 'council'),
      title: 'Student president',
      description: 'Whoever wins speaks for the pupils at the school’s table for a year.',
      kind: 'STUDENT_COUNCIL',
      electorate: 'STUDENTS',
      status: 'OPEN',
      opensAt: at(-2, '08:00'),
      closesAt: at(2, '15:00'),
      publishedAt: null,
      candidates: council,
      voters: voters('STUDENT', 57),
      box: new Map([
        [council[0].id, 31],
        [council[1].id, 25],
        [council[2].id, 1],
      ]),
    },
    {
      id: idOf('election', 'teacher'),
      title: 'Teacher of the year',
      description: null,
      kind: 'BEST_TEACHER',
      electorate: 'EVERYONE',
      status: 'PUBLISHED',
      opensAt: at(-40, '08:00'),
      closesAt: at(-34, '15:00'),
      publishedAt: at(-33, '09:00'),
      candidates: best,
      voters: voters('STUDENT', 40),
      box: new Map([
        [best[0].id, 24],
        [best[1].id, 16],
      ]),
    },
  ];
});
