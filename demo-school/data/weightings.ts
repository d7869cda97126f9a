/*
 * Gives each teacher a weighting for every grade they teach, year by year, and finds one again by
 * year, teacher and grade. The pairs of teacher and grade are gathered from the teaching records
 * and then crossed with the years.
 */
import type { SchemeComponent } from '@/domain/calculations';
import { idOf } from './ids';
import { perSchool } from './perSchool';

/** How one teacher counts the kinds of work in one year group. */
export interface Weighting {
  id: string;
  academicYearId: string;
  teacherId: string;
  gradeId: string;
  components: SchemeComponent[];
  note: string | null;
  updatedAt: string;
}

/**
 * The weights add up to 100. Every weighting shares this one array, so a change has to replace
 * `components`, not edit it in place.
 */
const HABIT: SchemeComponent[] = [
  { type: 'HOMEWORK', weight: 10 },
  { type: 'QUIZ', weight: 15 },
  { type: 'TEST', weight: 20 },
  { type: 'MIDTERM_EXAM', weight: 20 },
  { type: 'FINAL_EXAM', weight: 35 },
];

/** Everybody began with the school's habit, but in the last grade nobody has chosen anything yet. */
export const weightingsOf = perSchool(({ records }) => {
  const last = records.grades.at(-1)!;
  // The pairs are joined into strings because a set compares arrays by identity; a teacher with
  // two sections in one grade then counts once.
  const places = new Set(
    records.teaching.map(({ staffId, sectionId }) => {
      const { gradeId } = records.sections.find(({ id }) => id === sectionId)!;
      return `${staffId} ${gradeId}`;
    }),
  );
  const all = records.years.flatMap(year =>
    [...places].flatMap((place): Weighting[] => {
      const [teacherId, gradeId] = place.split(' ');
      // For this pair of grade and year `of` finds nothing and returns undefined.
      if (gradeId === last.id && year === records.years[0]) return [];
      return [
        {
          id: idOf('weighting', `${place} ${year.id}`),
          academicYearId: year.id,
          teacherId,
          gradeId,
          components: HABIT,
          note: null,
          updatedAt: `${year.startsOn}T08:00:00.000Z`,
        },
      ];
    }),
  );
  return {
    all,
    of: (academicYearId: string, teacherId: string, gradeId: string) =>
      all.find(
        scheme =>
          scheme.academicYearId === academicYearId &&
          scheme.teacherId === teacherId &&
          scheme.gradeId === gradeId,
      ),
  };
});
