import { schoolClock } from '@/domain';
import { find, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { marksOf } from '../data/marks';
import { fullName } from '../data/people';
import { childrenOf, type Pupil } from '../data/pupils';
import { reportCardsOf } from '../data/reportCards';
import { PERIODS, SCHOOL_DAYS, timetableOf } from '../data/timetable';
import { termsOf } from '../data/years';

/** What is set as homework up to a grade, with the school days that are left for it. */
const HOMEWORK: readonly [toGrade: number, ...work: [subject: string, title: string, days: number][]][] = [
  [2, ['AMH', 'Write the seven new letters five times', 1], ['MAT', 'Count the fruit on page 18', 2]],
  [
    8,
    ['MAT', 'Multiply by 6 and 7, page 31', 1],
    ['ENG', 'Read “The clever hare” aloud', 2],
    ['AMH', 'Write about your best friend', 4],
  ],
  [
    12,
    ['PHY', 'Answer the questions on friction', 1],
    ['ENG', 'Write a letter to the editor', 2],
    ['MAT', 'Exercises 1 to 6 on page 52', 3],
    ['HIS', 'Read about the battle of Adwa', 5],
    ['GEO', 'Draw a map of the Rift Valley', 6],
  ],
];

/** What a family sees of each of its children. */
const portal: Area = school => {
  const { records, now, get } = school;

  const childFor = (account: Account, id: string): Pupil =>
    childrenOf(records, account).find(child => child.id === id) ??
    refuse('FORBIDDEN', 'This child is not linked to your account.');
  const sectionOf = ({ sectionId }: Pupil) => find(records.sections, sectionId);
  const gradeOf = (child: Pupil) => find(records.grades, sectionOf(child).gradeId);

  /** Each child of a family has its own story, whoever looks at it. */
  const storyOf = (child: Pupil) => {
    const siblings = records.pupils.filter(({ guardianIds }) => guardianIds[0] === child.guardianIds[0]);
    const place = siblings.indexOf(child);
    return { isBehind: place === 1, owes: place === 2, boards: place === 2 };
  };

  const describe = (child: Pupil) => ({
    id: child.id,
    firstName: child.firstName,
    fullName: fullName(child),
    photoUrl: child.photoUrl,
    enrollment: {
      gradeLevel: { name: gradeOf(child).name },
      section: { name: sectionOf(child).name },
      academicYear: { label: records.years[0].label },
    },
  });

  get('/portal/children', { can: 'student:view' }, ({ account }) => ({
    role: account.roles.includes('STUDENT') ? 'STUDENT' : 'GUARDIAN',
    children: childrenOf(records, account).map(describe),
  }));

  // The tenth grade chooses the stream of its last two years.
  get('/portal/menu', ({ account }) => ({
    streamChoiceOpen: childrenOf(records, account).some(child => gradeOf(child).sequence === 10),
  }));

  get('/portal/dashboard', { can: 'student:view' }, async ({ account, query, ask }) => {
    const children = childrenOf(records, account);
    const child = query.studentId ? childFor(account, query.studentId) : children[0];
    const notices = await ask('/communication/announcements?status=PUBLISHED');
    return {
      children: children.map(describe),
      balance: children.length ? { overdueCount: children.filter(each => storyOf(each).owes).length } : null,
      focus: child ? { ...focusOn(child), notices: notices?.items ?? [] } : null,
    };
  });

  const focusOn = (child: Pupil) => {
    const { isBehind, owes } = storyOf(child);
    const { enrollment } = describe(child);
    const work = homeworkOf(child);
    return {
      student: { id: child.id, fullName: fullName(child) },
      enrollment,
      fees: { outstanding: owes ? '2450.00' : '0.00' },
      work: { dueSoon: work.length, missing: isBehind ? 1 : 0, items: work },
      today: lessonsOf(child),
      exams: examsOf(child),
      library: { overdue: isBehind ? 1 : 0 },
      ...reportOf(child),
    };
  };

  const today = () => schoolClock(records.school.timezone, now());

  const homeworkOf = (child: Pupil) => {
    const grade = gradeOf(child).sequence;
    const [, ...work] = HOMEWORK.find(([toGrade]) => grade <= toGrade)!;
    return work.map(([code, title, days]) => ({
      id: `${child.id}-${code}`,
      title,
      subject: { name: records.subjects.find(subject => subject.code === code)!.name },
      dueAt: inSchoolDays(days),
    }));
  };

  const inSchoolDays = (count: number) => {
    const day = new Date(now());
    for (let left = count; left > 0;) {
      day.setUTCDate(day.getUTCDate() + 1);
      if (SCHOOL_DAYS.includes(schoolClock(records.school.timezone, day).isoDay)) left--;
    }
    return day.toISOString();
  };

  const lessonsOf = ({ sectionId }: Pupil) => {
    const { isoDay } = today();
    const lessons = timetableOf(school).filter(
      lesson => lesson.sectionId === sectionId && lesson.dayOfWeek === isoDay,
    );
    return {
      timezone: records.school.timezone,
      isoDay,
      lessons: PERIODS.flatMap(period => {
        const lesson = lessons.find(({ periodId }) => periodId === period.id);
        if (!lesson) return [];
        const { firstName, middleName } = find(records.staff, lesson.staffId);
        return {
          id: `${isoDay}-${period.id}`,
          period,
          subject: { name: find(records.subjects, lesson.subjectId).name },
          teacherName: `${firstName} ${middleName}`,
          room: { name: lesson.room },
        };
      }),
    };
  };

  /** The terms that have begun, the present one first. */
  const termsSoFar = () =>
    termsOf(records)
      .filter(({ startsOn }) => startsOn <= today().date)
      .sort((a, b) => (a.startsOn < b.startsOn ? 1 : -1));

  /** The tests that the teachers have planned. */
  const examsOf = ({ sectionId }: Pupil) =>
    marksOf(school)
      .booksOf(sectionId, termsSoFar()[0].id)
      .flatMap(({ subjectId, work }) =>
        work
          .filter(({ type, dueOn }) => /TEST|EXAM/.test(type) && dueOn! >= today().date)
          .map(({ id, title, dueOn }) => ({
            id,
            on: dueOn!,
            title,
            subject: { name: find(records.subjects, subjectId).name },
          })),
      )
      .sort((a, b) => (a.on < b.on ? -1 : 1));

  const reportOf = (child: Pupil) => {
    const cards = termsSoFar()
      .slice(0, 2)
      .flatMap(
        ({ id }) =>
          reportCardsOf(school, child.sectionId, id).find(({ studentId }) => studentId === child.id) ?? [],
      );
    const newest = cards.flatMap(({ subjects }) => subjects).find(({ status }) => status === 'PUBLISHED');
    return {
      attendance: cards.length ? { attendancePercent: cards[0].attendancePercent } : null,
      latestResult: newest
        ? {
            isNew: storyOf(child).owes,
            subject: newest.subject,
            finalPercent: newest.finalPercent.toFixed(2),
          }
        : null,
    };
  };

  get('/transport/my/:id', ({ account, params }) =>
    storyOf(childFor(account, params.id)).boards
      ? {}
      : {
          arrangement: {
            route: { name: 'Bus 3, Bole – CMC' },
            stop: { name: 'Edna Mall', pickupTime: '07:10:00', dropTime: '15:05:00' },
          },
        },
  );

  get('/wellbeing/hostels/my/:id', ({ account, params }) => {
    if (!storyOf(childFor(account, params.id)).boards) return {};
    const { phone } = records.staff.find(({ jobTitle }) => jobTitle === 'Hostel warden')!;
    return {
      arrangement: { hostel: { name: 'Entoto House', phone }, room: { number: '12' }, bedNumber: '3' },
    };
  });
};

export default portal;
