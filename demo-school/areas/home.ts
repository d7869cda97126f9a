/*
 * Puts together what waits for a member of staff today, and which pupils need attention. The
 * worklist joins three sources: marks still to enter, queues in which others wait for a decision,
 * and the register of the person's own class. The queues and the register are fetched by asking
 * the program's own routes through ask, while marks are read directly. The second half works out
 * pupils at risk afresh for each request and remembers in memory only their flag ids and which of
 * them have been dealt with.
 */
import { randomUUID } from 'node:crypto';
import { clockMinutes, schoolClock, type PermissionKey } from '@/domain';
import { fields, may, type Area, type Call } from '../area';
import { accountIdOf, type Account } from '../data/accounts';
import { attendanceOf } from '../data/attendance';
import { classesOf } from '../data/classes';
import { isMarked, marksOf } from '../data/marks';
import { fullName } from '../data/people';
import { pupilsOf, type Pupil } from '../data/pupils';
import { PERIODS, SCHOOL_DAYS, teachingOf } from '../data/timetable';
import { presentTerm, termsOf } from '../data/years';

/**
 * The urgencies given below are 9 for the register, 5 for marks and 3 for decisions. The list is
 * not sorted by them here.
 */
interface WorkItem {
  key: string;
  label: string;
  detail: string | null;
  count: number;
  href: string;
  tone: 'critical' | 'caution' | 'neutral';
  urgency: number;
}

/** The queues of decisions, as the inbox asks for them, and the right that makes each somebody's work. */
const QUEUES: readonly [path: string, key: PermissionKey | null, label: string, href: string][] = [
  ['/finance/payments/queue/verification', 'finance:approve', 'Payments to check', '/finance/payments'],
  [
    '/attendance/corrections?status=PENDING',
    'attendance:approve',
    'Attendance corrections',
    '/attendance/corrections',
  ],
  ['/hr/leave?status=REQUESTED', 'staff:update', 'Leave requests', '/staff/leave'],
  ['/requests/inbox', null, 'Requests', '/requests'],
];

/** The page that staff start their day from. */
const home: Area = school => {
  const { records, now, get, post } = school;
  const marks = marksOf(school);

  // Day, date and minutes are those of the school's timezone, not of the server's.
  const clock = () => schoolClock(records.school.timezone, now());
  // The id must be in the list, for a missing one would fail on reading its name.
  const nameOf = (of: readonly { id: string; name: string }[], id: string) =>
    of.find(entry => entry.id === id)!.name;

  /** Today's register of the person's own class, from the morning until it is submitted. */
  const registers = async ({ account, ask }: Call): Promise<WorkItem[]> => {
    const { isoDay, date, minutes } = clock();
    const own = records.sections.find(({ classTeacherId }) => classTeacherId === account.personId);
    // People without a class, and days without school, end here before any register is asked for.
    if (!own || !SCHOOL_DAYS.includes(isoDay)) return [];
    const register = await ask('/attendance/registers', { sectionId: own.id, sessionDate: date });
    if (!register || register.session.status === 'SUBMITTED') return [];
    // The tone is 'caution' until the first period ends and 'critical' from that minute on.
    return [
      {
        key: 'register',
        label: `Attendance of ${own.name}`,
        detail: 'Not submitted yet today',
        count: 1,
        href: '/attendance',
        tone: minutes < clockMinutes(PERIODS[0].endsAt) ? 'caution' : 'critical',
        urgency: 9,
      },
    ];
  };

  /** The classes in which something was written and pupils still lack their mark. */
  const marking = ({ account }: Call): WorkItem[] => {
    const term = presentTerm(school);
    if (!term) return [];
    // Class names by subject, so that each subject becomes one item. Mathematics lacking marks in
    // 5A and 5B gives a single item with the count 2 and the detail 'Mathematics: 5A, 5B'.
    const classes = new Map<string, string[]>();
    for (const { staffId, sectionId, subjectId } of teachingOf(school)) {
      if (staffId !== account.personId) continue;
      const pupils = pupilsOf(records, sectionId);
      // Work without a conductedOn date is passed over, as nobody can have a mark for it yet. One
      // pupil without a mark in one piece of work is enough to list the class.
      const lacksMarks = marks
        .book(sectionId, subjectId, term.id)
        .work.some(
          ({ conductedOn, scores }) => conductedOn && pupils.some(({ id }) => !isMarked(scores.get(id))),
        );
      if (!lacksMarks) continue;
      const subject = nameOf(records.subjects, subjectId);
      classes.set(subject, [...(classes.get(subject) ?? []), nameOf(records.sections, sectionId)]);
    }
    return [...classes].map(([subject, names]) => ({
      key: `marks-${subject}`,
      label: 'Marks to enter',
      detail: `${subject}: ${names.join(', ')}`,
      count: names.length,
      href: '/gradebook',
      tone: 'caution',
      urgency: 5,
    }));
  };

  const decisions = async ({ account, ask }: Call): Promise<WorkItem[]> => {
    // A queue without a key is asked for on everybody's behalf; the others need the right in full.
    const own = QUEUES.filter(([, key]) => !key || may(account, key, 'FULL'));
    // The queues are asked side by side, yet the results keep the order of QUEUES. If one of them
    // fails, the whole worklist fails.
    const entries = await Promise.all(
      own.map(async ([path, , label, href]) => {
        const queue = await ask(path);
        // Answers come in two shapes, and pending is preferred to items. No answer counts as an
        // empty queue.
        const waiting: { requestedById?: string; isMine?: boolean }[] = queue?.pending ?? queue?.items ?? [];
        // A person's own requests are not theirs to decide. A missing isMine counts as theirs,
        // only an outright false does not: of three entries, one requested by the reader and one
        // with isMine false, the count is 1.
        const { length: count } = waiting.filter(
          ({ requestedById, isMine }) => requestedById !== account.id && isMine !== false,
        );
        const detail = 'For your decision';
        return { key: path, label, detail, count, href, tone: 'neutral' as const, urgency: 3 };
      }),
    );
    return entries.filter(({ count }) => count > 0);
  };

  get('/me/worklist', async call => ({
    items: [...marking(call), ...(await decisions(call)), ...(await registers(call))],
  }));

  // A flag id is made once per pupil and then reused, because the page sends it back when the
  // pupil has been dealt with. The key is the pupil object itself, so an id lasts as long as
  // pupilsOf hands out the same objects.
  const flags = new Map<Pupil, string>();
  // Holds flag ids, not pupil ids.
  const dealtWith = new Set<string>();
  const flagOf = (pupil: Pupil) => {
    const id = flags.get(pupil) ?? randomUUID();
    flags.set(pupil, id);
    return id;
  };

  /** Pupils who were weak in mathematics last term, class by class. */
  const atRisk = (account: Account) => {
    const { date } = clock();
    // The term that ended last, found by comparing the dates as text. What follows relies on there
    // being one.
    const [term] = termsOf(records)
      .filter(({ endsOn }) => endsOn < date)
      .sort((a, b) => (a.endsOn > b.endsOn ? -1 : 1));
    return classesOf(records, account).flatMap(section => {
      // A class in which nobody teaches the subject with the code MAT yields no pupils.
      const mathematics = records.subjects.find(
        ({ id, code }) =>
          code === 'MAT' &&
          records.teaching.some(({ sectionId, subjectId }) => sectionId === section.id && subjectId === id),
      );
      if (!mathematics) return [];
      const { results } = marks.book(section.id, mathematics.id, term.id);
      return pupilsOf(records, section.id).flatMap(pupil => {
        // No result counts as 100, so a pupil without one is not flagged. Rounding comes before
        // the comparison: 51.4 becomes 51 and is flagged, 51.5 becomes 52 and is not.
        const percent = Math.round(results.get(pupil.id)?.finalPercent ?? 100);
        if (percent > 51 || dealtWith.has(flagOf(pupil))) return [];
        const reasons = [`${mathematics.name} ${percent}% in ${term.name}`];
        // Absences are counted within the same term. The fourth one adds a second reason, and two
        // reasons make the level 'HIGH' below.
        const { absent, sessions } = attendanceOf(school).standingOf(pupil, term.startsOn, term.endsOn);
        if (absent > 3) reasons.push(`Absent ${absent} of ${sessions} days`);
        return { pupil, className: section.name, reasons };
      });
    });
  };

  // The librarian and the stores know the pupils too, but not how they are doing.
  const looksAfterPupils = (account: Account) =>
    may(account, 'gradebook:view') || account.roles.includes('COUNSELOR');

  // Those who may not see how pupils are doing get an empty list instead of a refusal. The
  // counsellor is not offered their own account as the one to turn to.
  get('/insight/at-risk', ({ account }) => {
    const counsellor = records.accounts.find(({ roles }) => roles.includes('COUNSELOR'))!;
    return {
      scope: account.roles.includes('TEACHER') ? 'class' : 'school',
      mayRefresh: may(account, 'gradebook:approve'),
      counsellorUserId: account === counsellor ? undefined : counsellor.id,
      items: (looksAfterPupils(account) ? atRisk(account) : []).map(({ pupil, className, reasons }) => ({
        id: flagOf(pupil),
        studentId: pupil.id,
        name: fullName(pupil),
        className,
        studentNumber: pupil.studentNumber,
        level: reasons.length > 1 ? 'HIGH' : 'MEDIUM',
        reasons: reasons.map(text => ({ text })),
        guardianUserId: accountIdOf(records, pupil.guardianIds[1]),
      })),
    };
  });

  // Nothing is stored here: the count of flagged pupils comes from the same calculation as the
  // list. All pupils of the classes count as scored.
  post('/insight/at-risk/refresh', { can: 'gradebook:approve' }, ({ account }) => ({
    scored: classesOf(records, account).flatMap(({ id }) => pupilsOf(records, id)).length,
    flagged: atRisk(account).length,
  }));

  // The id is the flag's, as handed out with the list; from then on atRisk passes that pupil over.
  post('/insight/at-risk/:id/handled', { body: fields('note'), can: 'student:view' }, ({ params }) => {
    dealtWith.add(params.id);
    return {};
  });
};

export default home;
