import type { LearningResource } from '@/client/endpoints/learning';
import { chapterTitle } from '@/domain/courseMaterials';
import type { QuizSummary } from '@/features/portal/quizzes/quiz';

/** One subject as a child takes it in a year. */
export interface MyCourse {
  id: string;
  academicYear: { id: string; label: string; isCurrent: boolean };
  section: { name: string } | null;
  subject: { name: string };
  teacherName: string | null;
  /** None where the school has kept nothing for the subject. */
  curriculumId: string | null;
  /** Its year is over. */
  isLocked: boolean;
  counts: {
    units: number;
    covered?: number | null;
    resources: number;
    assignments: number;
    quizzes: number;
  };
}

export interface CourseYear {
  id: string;
  label: string;
  isCurrent: boolean;
  grade: { name: string } | null;
  section: { name: string } | null;
}

export interface MyCourses {
  items: MyCourse[];
  /** The earliest first. */
  years?: CourseYear[] | null;
}

interface Unit {
  id: string;
  sequence: number;
  title: string;
  description: string | null;
  /** The day on which the class had been through it. */
  coveredOn: string | null;
}

export interface MyCourseDetail {
  subject: { name: string; code: string };
  teacherName: string | null;
  isLocked: boolean;
  units: Unit[];
  resources: LearningResource[];
  assignments: {
    id: string;
    title: string;
    dueAt: string;
    mine: { submittedAt?: string | null } | null;
  }[];
  quizzes: QuizSummary[];
}

/** The years to choose from, the latest first. */
export function yearsOf({ items, years }: MyCourses): CourseYear[] {
  const found = new Map<string, CourseYear>();
  for (const { academicYear, section } of items) {
    if (!found.has(academicYear.id)) found.set(academicYear.id, { ...academicYear, grade: null, section });
  }
  return (years?.length ? [...years] : [...found.values()]).reverse();
}

/** "Grade 9 · A"; a section that already carries its grade stands alone. */
export function classOf({ grade, section, label }: CourseYear): string {
  if (grade && section) {
    return section.name.includes(grade.name) ? section.name : `${grade.name} · ${section.name}`;
  }
  return (section ?? grade)?.name ?? label;
}

/** How far a class has got. A syllabus may have lost chapters that it had been through. */
export function progressOf({ units, covered }: Pick<MyCourse['counts'], 'units' | 'covered'>) {
  const done = Math.min(covered ?? 0, units);
  return { covered: done, total: units, percent: units ? Math.round((100 * done) / units) : 0 };
}

export interface Chapter {
  id: string;
  /** None for what belongs to the whole subject. */
  number: number | null;
  title: string;
  description: string | null;
  coveredOn: string | null;
  materials: LearningResource[];
}

/** The chapters in their order, and after them what belongs to none of them, under the words given for it. */
export function chaptersOf(
  { units, resources }: Pick<MyCourseDetail, 'units' | 'resources'>,
  rest: Pick<Chapter, 'title' | 'description'>,
): Chapter[] {
  const materialsOf = (id: string | null) => resources.filter(({ unitId }) => unitId === id);
  const chapters = [...units]
    .sort((a, b) => a.sequence - b.sequence)
    .map(({ id, title, description, coveredOn }, index): Chapter => ({
      id,
      number: index + 1,
      title: chapterTitle(title),
      description,
      coveredOn,
      materials: materialsOf(id),
    }));
  const general = materialsOf(null);
  return general.length
    ? [...chapters, { ...rest, id: 'none', number: null, coveredOn: null, materials: general }]
    : chapters;
}

/** Where the class is: the first chapter that it has not been through. */
export const upNext = (chapters: readonly Chapter[]): Chapter | undefined =>
  chapters.find(({ number, coveredOn }) => number !== null && !coveredOn) ?? chapters[0];
