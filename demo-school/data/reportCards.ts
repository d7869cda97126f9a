import { ETHIOPIAN_GRADE_BANDS, type GradeStatus } from '@/domain';
import { bandForScore, calculateGpa, rankByScore, type GradingScale } from '@/domain/calculations';
import type { School } from '../area';
import { accountIdOf } from './accounts';
import { idOf } from './ids';
import { marksOf } from './marks';
import { fullName } from './people';
import { pupilsOf } from './pupils';

const SCALE: GradingScale = {
  name: 'National scale',
  bands: ETHIOPIAN_GRADE_BANDS,
  passMark: 50,
  gpaMethod: 'UNWEIGHTED',
  includeFailedInGpa: true,
};

/** A card stands where the least advanced of its results does. */
const STAGES: readonly GradeStatus[] = ['CORRECTION_PENDING', 'DRAFT', 'SUBMITTED', 'APPROVED', 'PUBLISHED'];

/** Of a term. */
export const TERM_DAYS = 48;

/** How many of them the pupil at this place of the class register was absent. */
export const absencesOf = (place: number) => (place + 1) % 8;

/** The cards of a class in a term, from the results computed so far; best first once every subject is in. */
export function reportCardsOf(school: School, sectionId: string, termId: string) {
  const { records } = school;
  const books = marksOf(school).booksOf(sectionId, termId);
  const subjectOf = new Map(records.subjects.map(subject => [subject.id, subject]));
  const teacherOf = new Map(
    books.map(({ teacherId }) => [
      teacherId,
      {
        id: accountIdOf(records, teacherId),
        name: fullName(records.staff.find(({ id }) => id === teacherId)!),
      },
    ]),
  );

  const cards = pupilsOf(records, sectionId).flatMap((pupil, place) => {
    const subjects = books.flatMap(({ subjectId, teacherId, results }) => {
      const result = results.get(pupil.id);
      if (!result) return [];
      const { letter, isPassing } = bandForScore(result.finalPercent, SCALE);
      const teacher = teacherOf.get(teacherId)!;
      return {
        ...result,
        subjectId,
        subject: { name: subjectOf.get(subjectId)!.name },
        teacherId: teacher.id,
        teacher: { name: teacher.name },
        letter,
        isPassing,
      };
    });
    if (!subjects.length) return [];
    const { gpa, averagePercentage, subjectsPassed, subjectsFailed } = calculateGpa(
      subjects.map(({ finalPercent }) => ({ percentage: finalPercent, creditHours: 1, isCore: true })),
      SCALE,
    );
    // Those who came to the school late in the term are in no register of it yet.
    const attendanceTotal = place % 30 === 29 ? 0 : TERM_DAYS;
    return {
      id: idOf('report card', `${pupil.enrolmentId} ${termId}`),
      enrollmentId: pupil.enrolmentId,
      studentId: pupil.id,
      student: {
        firstName: pupil.firstName,
        lastName: pupil.lastName,
        studentNumber: pupil.studentNumber,
      },
      status: STAGES.find(stage => subjects.some(({ status }) => status === stage))!,
      averagePercent: averagePercentage.toFixed(2),
      gpa: gpa.toFixed(2),
      subjectsPassed,
      subjectsFailed,
      subjectsTotal: subjects.length,
      attendanceTotal,
      attendancePercent: attendanceTotal
        ? Math.round(((TERM_DAYS - absencesOf(place)) / TERM_DAYS) * 1000) / 10
        : 100,
      subjects,
    };
  });

  if (!books.every(({ results }) => results.size)) return cards.map(card => ({ ...card, classRank: null }));
  return rankByScore(cards, ({ averagePercent }) => Number(averagePercent)).map(({ entry, rank }) => ({
    ...entry,
    classRank: rank,
  }));
}
