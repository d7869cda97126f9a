import { schoolClock } from '@/domain';
import { find, refuse, type Area } from '../area';
import { makeNotices, isMeantFor } from '../data/notices';
import { fullName } from '../data/people';
import type { Account, Pupil } from '../data/records';
import { PERIODS, timetableOf } from '../data/timetable';

const DAY = 24 * 60 * 60_000;

const HOMEWORK = [
  'Exercises on page 42',
  'Read chapter 3 and answer the questions',
  'Write a letter to a friend',
];

/** What a family sees of each of its children. */
const portal: Area = ({ records, now, get }) => {
  const childrenOf = ({ personId }: Account) =>
    records.pupils.filter(({ id, guardianIds }) => id === personId || guardianIds.includes(personId ?? ''));
  const childFor = (account: Account, id: string): Pupil =>
    childrenOf(account).find(child => child.id === id) ??
    refuse('FORBIDDEN', 'This child is not linked to your account.');
  const notices = makeNotices(records, now());
  const inDays = (count: number) => new Date(now().getTime() + count * DAY).toISOString();

  get('/portal/dashboard', { can: 'student:view' }, ({ account, query }) => {
    const children = childrenOf(account);
    const child = query.studentId ? childFor(account, query.studentId) : children[0];
    // The eldest owes a month, the second has homework that is late.
    const place = children.indexOf(child);
    const owes = children.length > 1 && place === children.length - 1;
    return {
      children: children.map(({ id, photoUrl, ...pupil }) => ({
        id,
        photoUrl,
        fullName: fullName({ id, ...pupil }),
      })),
      balance: children.length ? { overdueCount: owes ? 1 : 0 } : null,
      focus: child ? focusOn(child, account, { owes, isLate: place === 1 }) : null,
    };
  });

  const focusOn = (child: Pupil, account: Account, { owes, isLate }: { owes: boolean; isLate: boolean }) => {
    const section = find(records.sections, child.sectionId);
    const lessons = timetableOf(records).filter(({ sectionId }) => sectionId === section.id);
    const subjects = [...new Set(lessons.map(({ subjectId }) => subjectId))].map(id =>
      find(records.subjects, id),
    );
    const clock = schoolClock(records.school.timezone, now());
    const today = lessons.filter(({ dayOfWeek }) => dayOfWeek === clock.isoDay);
    const work = HOMEWORK.map((title, index) => ({
      id: `${child.id}-${index}`,
      title,
      subject: { name: subjects[index].name },
      dueAt: inDays(index + 1),
    }));
    return {
      student: { id: child.id, fullName: fullName(child) },
      enrollment: {
        gradeLevel: { name: find(records.grades, section.gradeId).name },
        section: { name: section.name },
        academicYear: { label: records.years[0].label },
      },
      attendance: { attendancePercent: 99 - (Number(child.studentNumber.slice(-2)) % 9) },
      fees: { outstanding: owes ? '2450.00' : '0.00' },
      work: { dueSoon: work.length, missing: isLate ? 1 : 0, items: work },
      today: {
        timezone: records.school.timezone,
        isoDay: clock.isoDay,
        lessons: PERIODS.flatMap(period => {
          const lesson = today.find(({ periodId }) => periodId === period.id);
          if (!lesson) return [];
          const { firstName, middleName } = find(records.staff, lesson.staffId);
          return {
            id: `${clock.isoDay}-${period.id}`,
            period,
            subject: { name: find(records.subjects, lesson.subjectId).name },
            teacherName: `${firstName} ${middleName}`,
            room: { name: lesson.room },
          };
        }),
      },
      latestResult: { isNew: owes, subject: { name: subjects[2].name }, finalPercent: '78.50' },
      exams: subjects.slice(0, 3).map(({ id, name }, index) => ({
        id,
        on: inDays(7 + index * 2).slice(0, 10),
        title: index ? 'Test 2' : 'Mid-term exam',
        subject: { name },
      })),
      notices: notices
        .filter(notice => notice.status === 'PUBLISHED' && isMeantFor(notice, account, records))
        .slice(0, 4)
        .map(({ id, title, body, priority }) => ({ id, title, body, priority })),
      library: { overdue: isLate ? 1 : 0 },
    };
  };

  // The youngest takes the bus.
  get('/transport/my/:id', ({ account, params }) =>
    childrenOf(account)[0] === childFor(account, params.id)
      ? {
          arrangement: {
            route: { name: 'Bole – CMC' },
            stop: { name: 'Gerji Mebrat Hail', pickupTime: '07:10:00', dropTime: '15:05:00' },
          },
        }
      : {},
  );

  get('/wellbeing/hostels/my/:id', ({ account, params }) => {
    childFor(account, params.id);
    return {};
  });
};

export default portal;
