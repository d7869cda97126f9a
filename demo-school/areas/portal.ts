/*
 * Answers a family's portal pages: its children, the menu, the dashboard, transport and hostel.
 * The dashboard picks one child and focusOn gathers that child's fees, homework, lessons, tests
 * and results from the school's books. Routes that take a child's id pass it through childFor,
 * which looks among the account's own children. Some facts, such as boarding or being behind, come
 * from the child's place among its siblings through storyOf and not from a record. Helpers
 * declared below the routes that use them work because handlers run only after the whole function
 * has set them up.
 */
import { schoolClock } from '@/domain';
import { find, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { coursesOf } from '../data/courses';
import { birr, feesOf } from '../data/fees';
import { marksOf } from '../data/marks';
import { fullName } from '../data/people';
import { childrenOf, type Pupil } from '../data/pupils';
import { reportCardsOf } from '../data/reportCards';
import { PERIODS, timetableOf } from '../data/timetable';
import { termsOf } from '../data/years';

/** What a family sees of each of its children. */
const portal: Area = school => {
  const { records, now, get } = school;

  // Looks only among the children of this account, so an id that doesn't exist and the id of
  // another family's child get the same refusal.
  const childFor = (account: Account, id: string): Pupil =>
    childrenOf(records, account).find(child => child.id === id) ??
    refuse('FORBIDDEN', 'This child is not linked to your account.');
  /** None while a new child waits for a class. */
  const sectionOf = ({ sectionId }: Pupil) => records.sections.find(({ id }) => id === sectionId);
  const gradeOf = ({ gradeId }: Pupil) => find(records.grades, gradeId);

  /** Each child of a family has its own story, whoever looks at it. */
  const storyOf = (child: Pupil) => {
    // Siblings are the pupils with the same first guardian, in the order of records.pupils. The
    // first has no flag set, the second is behind, the third has news and boards, and a fourth
    // again has none. indexOf compares by identity, so the child must be the very object from the
    // records and not a copy.
    const siblings = records.pupils.filter(({ guardianIds }) => guardianIds[0] === child.guardianIds[0]);
    const place = siblings.indexOf(child);
    return { isBehind: place === 1, hasNews: place === 2, boards: place === 2 };
  };

  // Sums every invoice of the given children, so the same helper serves the whole family's
  // overdueCount and a single child's outstanding amount.
  const feesOwedBy = (children: Pupil[]) => {
    const books = feesOf(school);
    return books.sumUp(children.flatMap(({ id }) => books.invoicesOf(id)));
  };

  // The section stays undefined for a child without a class, and the year's label is that of the
  // first year in the records for every child.
  const describe = (child: Pupil) => ({
    id: child.id,
    firstName: child.firstName,
    fullName: fullName(child),
    photoUrl: child.photoUrl,
    enrollment: {
      gradeLevel: { name: gradeOf(child).name },
      section: sectionOf(child) && { name: sectionOf(child)!.name },
      academicYear: { label: records.years[0].label },
    },
  });

  // An account that holds the STUDENT role is shown as a student, whatever other roles it has.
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
    // A studentId from the query has to pass childFor; without one the first child is shown. An
    // account without children leaves this undefined, and then both focus and balance below are
    // null.
    const child = query.studentId ? childFor(account, query.studentId) : children[0];
    // Fetched through another route of the school, and an empty answer becomes an empty list
    // further down.
    const notices = await ask('/communication/announcements?status=PUBLISHED');
    return {
      children: children.map(describe),
      balance: children.length ? { overdueCount: feesOwedBy(children).overdueCount } : null,
      focus: child ? { ...focusOn(child), notices: notices?.items ?? [] } : null,
    };
  });

  // The missing homework and the overdue library book are not looked up: both are 1 for the second
  // sibling and 0 for the others. reportOf is spread in last and adds attendance and latestResult.
  const focusOn = (child: Pupil) => {
    const { isBehind } = storyOf(child);
    const { enrollment } = describe(child);
    const work = homeworkOf(child);
    return {
      student: { id: child.id, fullName: fullName(child) },
      enrollment,
      fees: { outstanding: birr(feesOwedBy([child]).outstanding) },
      work: { dueSoon: work.length, missing: isBehind ? 1 : 0, items: work },
      today: lessonsOf(child),
      exams: examsOf(child),
      library: { overdue: isBehind ? 1 : 0 },
      ...reportOf(child),
    };
  };

  // The date and weekday in the school's own time zone, which may differ from the UTC day around
  // midnight.
  const today = () => schoolClock(records.school.timezone, now());

  /** What is set for the child's class and still to be handed in, the most urgent first. */
  const homeworkOf = ({ sectionId }: Pupil) => {
    const { courses, assignments } = coursesOf(school);
    return assignments
      .flatMap(({ id, courseId, title, dueAt, status }) => {
        const course = find(courses, courseId);
        // ISO times in the same form sort as text in the order of time, so comparing strings is
        // enough. Work due at this very moment is still open.
        const isOpen = status === 'PUBLISHED' && dueAt >= now().toISOString();
        return isOpen && course.sectionId === sectionId
          ? [{ id, title, subject: { name: find(records.subjects, course.subjectId).name }, dueAt }]
          : [];
      })
      .sort((a, b) => (a.dueAt < b.dueAt ? -1 : 1));
  };

  const lessonsOf = ({ sectionId }: Pupil) => {
    // The weekday comes from the school's clock and has to use the same numbering as dayOfWeek in
    // the timetable, or no lesson would match.
    const { isoDay } = today();
    const lessons = timetableOf(school).filter(
      lesson => lesson.sectionId === sectionId && lesson.dayOfWeek === isoDay,
    );
    return {
      timezone: records.school.timezone,
      isoDay,
      lessons: PERIODS.flatMap(period => {
        // Walking through PERIODS rather than the lessons gives the day its order, and a period
        // without a lesson drops out through the empty list.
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

  // Looks at the two latest terms that have begun. A term without a card for this child is
  // skipped, so cards may hold two, one or none.
  const reportOf = (child: Pupil) => {
    const cards = termsSoFar()
      .slice(0, 2)
      .flatMap(
        ({ id }) =>
          reportCardsOf(school, child.sectionId, id).find(({ studentId }) => studentId === child.id) ?? [],
      );
    // The cards run from the present term backwards, so a published subject of this term wins. If
    // this term has none out yet, the first published one of the term before is taken.
    const newest = cards.flatMap(({ subjects }) => subjects).find(({ status }) => status === 'PUBLISHED');
    // Attendance comes from the newest card found, which may be that of the earlier term. The mark
    // is sent as text with two decimals: 83.5 becomes "83.50".
    return {
      attendance: cards.length ? { attendancePercent: cards[0].attendancePercent } : null,
      latestResult: newest
        ? {
            isNew: storyOf(child).hasNews,
            subject: newest.subject,
            finalPercent: newest.finalPercent.toFixed(2),
          }
        : null,
    };
  };

  // A child that boards takes no bus and gets an empty answer; every other child gets the same
  // fixed arrangement. The hostel route below turns this condition round, so a child has one of
  // the two and never both.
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
    // Relies on the staff holding somebody with exactly this job title; without one the
    // destructuring throws. Change the title in the staff data and here together.
    const { phone } = records.staff.find(({ jobTitle }) => jobTitle === 'Hostel warden')!;
    return {
      arrangement: { hostel: { name: 'Entoto House', phone }, room: { number: '12' }, bedNumber: '3' },
    };
  });
};

export default portal;
