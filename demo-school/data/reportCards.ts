/*
 * Computes report cards on each call from the mark books of one class and term. Every active pupil
 * of the school is looked up in those books, and whoever has a result there that may be shown gets
 * a card with average, GPA, remark and attendance. Ranks are given last, since they need all the
 * cards.
 */
import type { GradeStatus } from '@/domain';
import { bandForScore, calculateGpa, rankByScore } from '@/domain/calculations';
import type { School } from '../area';
import { accountIdOf } from './accounts';
import { attendanceOf } from './attendance';
import { remarkFor } from './grading';
import { idOf } from './ids';
import { marksOf } from './marks';
import { fullName } from './people';
import { termOf } from './years';

/** A card stands where the least advanced of its results does. */
const STAGES: readonly GradeStatus[] = ['CORRECTION_PENDING', 'DRAFT', 'SUBMITTED', 'APPROVED', 'PUBLISHED'];

/**
 * The cards of a class in a term, from the results computed so far; best first once every subject is in. On those for
 * families nothing counts that is not published.
 */
export function reportCardsOf(school: School, sectionId: string, termId: string, isForFamilies = false) {
  const { records } = school;
  const term = termOf(records, termId);
  const books = marksOf(school).booksOf(sectionId, termId);
  const subjectOf = new Map(records.subjects.map(subject => [subject.id, subject]));
  // The books name a teacher by staff id, while the card carries the account id, so teacherId
  // changes its meaning on the way out. A teacher with several subjects takes one entry here.
  const teacherOf = new Map(
    books.map(({ teacherId }) => [
      teacherId,
      {
        id: accountIdOf(records, teacherId),
        name: fullName(records.staff.find(({ id }) => id === teacherId)!),
      },
    ]),
  );

  // Whoever has come to another class since keeps the card of this one.
  const pupils = records.pupils.filter(({ status }) => status === 'ACTIVE');
  const cards = pupils.flatMap(pupil => {
    // These are the pupil's results whatever their status, for families too. They decide the
    // card's status and subjectsTotal, while average and GPA use the list below. With 8 results of
    // which 6 are published, a family sees 6 subjects of 8.
    const all = books.flatMap(({ results }) => results.get(pupil.id) ?? []);
    const subjects = books.flatMap(({ subjectId, teacherId, results }) => {
      const result = results.get(pupil.id);
      if (!result || (isForFamilies && result.status !== 'PUBLISHED')) return [];
      const { letter, isPassing } = bandForScore(result.finalPercent, result.rules.scale);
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
    // Pupils without a result to show get no card. This also guarantees the first subject that the
    // next line reads, whose scale and remarks then serve the whole card.
    if (!subjects.length) return [];
    const { scale, remarks } = subjects[0].rules;
    // Equal credit hours give every subject the same weight.
    const { gpa, averagePercentage, subjectsPassed, subjectsFailed } = calculateGpa(
      subjects.map(({ finalPercent }) => ({ percentage: finalPercent, creditHours: 1, isCore: true })),
      scale,
    );
    const attendance = attendanceOf(school).standingOf(pupil, term.startsOn, term.endsOn);
    return {
      id: idOf('report card', `${pupil.enrolmentId} ${termId}`),
      enrollmentId: pupil.enrolmentId,
      studentId: pupil.id,
      student: {
        firstName: pupil.firstName,
        lastName: pupil.lastName,
        studentNumber: pupil.studentNumber,
      },
      status: STAGES.find(stage => all.some(({ status }) => status === stage))!,
      averagePercent: averagePercentage.toFixed(2),
      gpa: gpa.toFixed(2),
      remark: remarkFor(remarks, averagePercentage, gpa),
      grades: scale.bands.map(({ letter, minScore }) => ({ letter, minScore })),
      subjectsPassed,
      subjectsFailed,
      subjectsTotal: all.length,
      attendanceTotal: attendance.sessions,
      attendancePercent: attendance.attendancePercent,
      subjects: subjects.map(({ rules: _, ...subject }) => subject),
    };
  });

  // A book without a single result holds back the ranks of the whole class, and the cards stay in
  // the order of the pupils. Ranking reads the average as rounded to two decimals, so 85.211 and
  // 85.214 count as equal.
  if (!books.every(({ results }) => results.size)) return cards.map(card => ({ ...card, classRank: null }));
  return rankByScore(cards, ({ averagePercent }) => Number(averagePercent)).map(({ entry, rank }) => ({
    ...entry,
    classRank: rank,
  }));
}
