/*
 * Builds the portal's home: the family's children, its applications, the menu and a dashboard for
 * one child. The dashboard doesn't work everything out itself; focusOn asks the child's other
 * portal pages through ask and shortens their answers, so the figures agree with those pages. Fees
 * and planned tests are read straight from the books. A child named in the query goes through
 * childOf, and the rest starts from childrenOf, both of which take the account.
 */
import { schoolClock } from '@/domain';
import { fields, find, type Area, type Call } from '../../area';
import { applicationsOf, childNameOf } from '../../data/applications';
import { yearsOf } from '../../data/classes';
import { marksOf } from '../../data/marks';
import { birr, feesOf, totalOf } from '../../data/fees';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';
import { childOf, childrenOf, type Pupil } from '../../data/pupils';
import { streamsOf } from '../../data/streams';
import { termsOf } from '../../data/years';

/**
 * The part of an entry on the work page that the dashboard reads. The answer of ask is not typed
 * here, so a field renamed on that page must be renamed here by hand.
 */
interface PortalWork {
  handedIn: boolean;
  isMissing: boolean;
  status: string;
  dueAt: string;
}

/**
 * One place in the week's timetable; the subject is null where nothing is taught.
 */
interface PortalSlot {
  dayOfWeek: number;
  subject: object | null;
}

/** What a family sees of each of its children. */
const portal: Area = school => {
  const { records, now, get } = school;

  /** None while a new child waits for a class. */
  const sectionOf = ({ sectionId }: Pupil) => records.sections.find(({ id }) => id === sectionId);
  const gradeOf = ({ gradeId }: Pupil) => find(records.grades, gradeId);

  /** A family is asked for nothing twice: what it has sent a receipt for is being checked. */
  const balanceOf = (children: Pupil[]) => {
    // owedBy gives single periods of payment, each with its invoice, and not whole invoices.
    const owed = children.flatMap(({ id }) => feesOf(school).owedBy(id));
    // Late begins on the day after the due date: a period due today is not late yet.
    const late = owed.filter(({ period }) => period.dueDate < daysAfter(now(), 0));
    // Counts invoices and not periods. The set compares by identity, so two late periods of one
    // invoice count once.
    return {
      outstanding: birr(totalOf(owed.map(({ period }) => period))),
      overdueCount: new Set(late.map(({ invoice }) => invoice)).size,
    };
  };

  // The year's label is the first that yearsOf gives for this child, so two children of a family
  // may show different years.
  const describe = (child: Pupil) => ({
    id: child.id,
    firstName: child.firstName,
    fullName: fullName(child),
    photoUrl: child.photoUrl,
    enrollment: {
      gradeLevel: { name: gradeOf(child).name },
      section: sectionOf(child) && { name: sectionOf(child)!.name },
      academicYear: { label: yearsOf(records, child)[0].label },
    },
  });

  get('/portal/children', { can: 'student:view' }, ({ account }) => {
    const children = childrenOf(records, account);
    // The balance is worked out for an account without children as well, from an empty list, where
    // the dashboard sends null.
    return {
      role: account.roles.includes('STUDENT') ? 'STUDENT' : 'GUARDIAN',
      children: children.map(describe),
      balance: balanceOf(children),
    };
  });

  // Nobody signs in to apply, so the telephone number says whose application it is.
  get('/portal/applications', { can: 'student:view' }, ({ account }) => {
    const { applications, intakes } = applicationsOf(school);
    // The contact telephone must equal the account's exactly, so a number written in another form
    // finds nothing. An application that already has a studentId is left out.
    return {
      items: applications
        .filter(({ answers, studentId }) => answers.contactPhone === account.phone && !studentId)
        .map(application => ({
          id: application.id,
          studentName: childNameOf(application),
          applicationNumber: application.applicationNumber,
          gradeLevel: { name: find(records.grades, application.gradeLevelId).name },
          cycle: { name: find(intakes, application.cycleId).name },
          status: application.status,
        })),
    };
  });

  get('/portal/menu', ({ account }) => {
    const { formOf, windowOf } = streamsOf(school);
    // A child for whom formOf gives nothing drops out, so the menu opens the choice as soon as one
    // child of the family has a form whose window is open.
    const forms = childrenOf(records, account).flatMap(child => formOf(child) ?? []);
    return { streamChoiceOpen: forms.some(form => windowOf(form).status === 'OPEN') };
  });

  get(
    '/portal/dashboard',
    { query: fields('studentId'), can: 'student:view' },
    async ({ account, query, ask }) => {
      const children = childrenOf(records, account);
      // Without a studentId the first child is shown; an account without children gets neither a
      // focus nor a balance.
      const child = query.studentId ? childOf(records, account, query.studentId) : children[0];
      const notices = await ask('/communication/announcements?status=PUBLISHED');
      return {
        children: children.map(describe),
        balance: children.length ? balanceOf(children) : null,
        focus: child ? { ...(await focusOn(child, ask)), notices: notices?.items ?? [] } : null,
      };
    },
  );

  /** What the other pages say of a child, in short. */
  const focusOn = async (child: Pupil, ask: Call['ask']) => {
    // The requests go through the same routes that a page would call, so each of them applies its
    // own rules to the child.
    const of = (page: string) => ask(`/portal/children/${child.id}/${page}`);
    // Promise.all answers in the order of the list, whichever page is ready first, so the names on
    // the left must stay in step with the page names. If one page refuses, the whole dashboard
    // fails.
    const [work, attendance, results, library, timetable] = await Promise.all(
      ['work', 'attendance', 'results', 'library', 'timetable'].map(of),
    );
    // Missing work is kept out of this list and counted by itself below. The filter makes a new
    // array, so sorting it doesn't disturb the page's answer.
    const open = work.items
      .filter(
        ({ handedIn, isMissing, status }: PortalWork) => !handedIn && !isMissing && status === 'PUBLISHED',
      )
      .sort((a: PortalWork, b: PortalWork) => (a.dueAt < b.dueAt ? -1 : 1));
    // The results page lists the earliest term first, so the last item is the latest term with
    // results. Without any the optional chaining gives undefined, sent as null.
    const newest = results.items.at(-1)?.subjects[0];
    // dueSoon counts only part of the open work while items holds all of it. With today the 10th
    // the limit is the 17th, and work due on the 20th is in items but not in dueSoon.
    return {
      student: { id: child.id, fullName: fullName(child) },
      enrollment: describe(child).enrollment,
      attendance: attendance.summary,
      fees: { outstanding: balanceOf([child]).outstanding },
      work: {
        dueSoon: open.filter(({ dueAt }: PortalWork) => dueAt < daysAfter(now(), 7)).length,
        missing: work.items.filter(({ isMissing }: PortalWork) => isMissing).length,
        items: open,
      },
      today: lessonsOf(timetable),
      exams: examsOf(child),
      library: library.summary,
      latestResult: newest ?? null,
    };
  };

  const today = () => schoolClock(records.school.timezone, now());

  const lessonsOf = ({ slots }: { slots: PortalSlot[] }) => {
    // The weekday is that of the school's time zone. Slots without a subject are dropped, so a
    // free period leaves no empty row.
    const { isoDay } = today();
    return {
      timezone: records.school.timezone,
      isoDay,
      lessons: slots.filter(({ dayOfWeek, subject }) => dayOfWeek === isoDay && subject),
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
};

export default portal;
