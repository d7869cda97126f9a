import type { ClassSection } from '@/client/endpoints/academic';
import { plural } from '@/ui/numbers';
import type { HueName } from '@/ui/tokens';

type Named = { id: string; name: string };

/** One class with what it is taught. */
export interface ClassDetail extends Pick<
  ClassSection,
  'id' | 'name' | 'section' | 'capacity' | 'enrolledCount' | 'stream' | 'roomName' | 'isActive' | 'gradeLevel'
> {
  branch?: (Named & { code: string }) | null;
  academicYear: { id: string; label: string };
  classTeacher: Named | null;
  /** By the teaching assignments. */
  teaching: {
    id: string;
    subject: Named | null;
    periodsPerWeek: number;
    teacher: { name: string } | null;
  }[];
  courses: { id: string; subject: Named; teacher: { name: string } | null; isPublished: boolean }[];
}

export const placesLeft = ({ capacity, enrolledCount }: Pick<ClassSection, 'capacity' | 'enrolledCount'>) =>
  Math.max(0, capacity - enrolledCount);

/** The class as the lists have it, for the sheet that changes it. */
export const listed = ({
  branch,
  academicYear,
  classTeacher,
  teaching: _,
  courses: __,
  ...klass
}: ClassDetail): ClassSection => ({
  ...klass,
  branch,
  branchId: branch?.id ?? '',
  academicYearId: academicYear.id,
  classTeacherId: classTeacher?.id ?? null,
});

interface TaughtSubject {
  key: string;
  hue: HueName;
  title: string;
  detail: string;
  /** Its course space, if there is one. */
  course?: { id: string; isPublished: boolean };
}

/** What the class is taught, with its course spaces; behind it course spaces of subjects that nobody is assigned to. */
export function taughtSubjects({
  teaching,
  courses,
}: Pick<ClassDetail, 'teaching' | 'courses'>): TaughtSubject[] {
  const assigned = new Set(teaching.map(({ subject }) => subject?.id));
  return [
    ...teaching.map(({ id, subject, periodsPerWeek, teacher }): TaughtSubject => ({
      key: id,
      hue: 'indigo',
      title: subject?.name ?? 'Subject',
      detail: `${plural(periodsPerWeek, 'period')} a week · ${teacher?.name ?? 'no teacher assigned'}`,
      course: courses.find(course => course.subject.id === subject?.id),
    })),
    ...courses
      .filter(({ subject }) => !assigned.has(subject.id))
      .map(({ id, subject, teacher, isPublished }): TaughtSubject => ({
        key: id,
        hue: 'violet',
        title: subject.name,
        detail: `Not on the timetable · ${teacher?.name ?? '—'}`,
        course: { id, isPublished },
      })),
  ];
}
