/*
 * Works out what should become of the pupils of a year group at the end of a year, and carries out
 * what is decided. plan gathers results and attendance through yearOf and hands them to
 * planPromotion; it records no decision. move stores one decision for one pupil, and begin puts
 * the stored moves into effect when the school enters a year, or takes them back when it returns
 * to the old one. The policy and the list of moves are kept once for each school and shared by
 * these methods.
 */
import { randomUUID } from 'node:crypto';
import {
  DEFAULT_PROMOTION_POLICY,
  planPromotion,
  type PromotionCandidate,
  type PromotionOutcome,
  type PromotionOverride,
  type PromotionPolicy,
} from '@/domain';
import { find, type School } from '../area';
import { attendanceOf } from './attendance';
import { marksOf } from './marks';
import { fullName } from './people';
import { perSchool } from './perSchool';
import type { Pupil } from './pupils';
import { reportCardsOf } from './reportCards';
import { activeYear } from './years';

type ReportCard = ReturnType<typeof reportCardsOf>[number];

/**
 * While the move waits, there holds the new place; once it has begun, it holds the old one.
 */
interface Move {
  /**
   * The very object from the records, since moves are found by identity and begin writes into it.
   */
  pupil: Pupil;
  fromId: string;
  toId: string;
  outcome: PromotionOutcome;
  /** The pupil's place in the one of these years that the school is not in. */
  there: Partial<Pick<Pupil, 'gradeId' | 'sectionId' | 'enrolmentId'>>;
  hasBegun: boolean;
}

/** How the school promotes, and who has been promoted into a year that has not begun yet. */
export const promotionOf = perSchool(school => {
  const { records, now } = school;
  let policy: PromotionPolicy = { ...DEFAULT_PROMOTION_POLICY, minimumSubjectPercent: 48 };
  const moves: Move[] = [];

  /** Everybody stays in their class until the new year begins. Then they wait for one in their new year group. */
  const begin = (yearId: string) => {
    for (const move of moves) {
      const { pupil, there, hasBegun, fromId, toId } = move;
      // A move reacts only to the year it is not in, so a second call with the same year changes
      // nothing.
      if (yearId !== (hasBegun ? fromId : toId)) continue;
      // The school may go back to the old year, where their old class waits.
      const { gradeId, sectionId, enrolmentId } = pupil;
      // The present place must be saved before the assignment below overwrites it, otherwise there
      // would be no way back. A graduate's empty there leaves the pupil as they are.
      move.there = { gradeId, sectionId, enrolmentId };
      move.hasBegun = !hasBegun;
      Object.assign(pupil, there);
    }
  };

  /** Those of a year group whose year nobody has decided yet. */
  const undecided = (fromId: string, gradeId: string) =>
    records.pupils.filter(
      pupil =>
        pupil.status === 'ACTIVE' &&
        pupil.gradeId === gradeId &&
        !moves.some(move => move.pupil === pupil && move.fromId === fromId),
    );

  return {
    policy: () => policy,
    setPolicy: (next: PromotionPolicy) => (policy = next),

    plan: (fromId: string, gradeId: string, overrides: PromotionOverride[]) => {
      const grade = find(records.grades, gradeId, 'year group');
      // In the highest year group this is null, and planPromotion is told that there is nowhere to
      // go up to.
      const next = records.grades.find(({ sequence }) => sequence === grade.sequence + 1) ?? null;
      const year = find(records.years, fromId, 'year');
      const today = now().toISOString().slice(0, 10);
      // ISO dates sort as text in the order of time. A term that ends today is not over yet.
      const terms = year.terms.filter(({ endsOn }) => endsOn < today);
      const pupils = undecided(fromId, gradeId);
      // Starts from the classes in which the pupils had results that term, which need not be their
      // present ones. The set has each class's cards fetched once a term, however many pupils
      // share it.
      const cards = terms.flatMap(({ id }) => {
        const classes = new Set(pupils.flatMap(pupil => marksOf(school).classWithResults(pupil, id) ?? []));
        return [...classes].flatMap((sectionId): ReportCard[] => reportCardsOf(school, sectionId, id));
      });
      const candidates = pupils.map(pupil =>
        yearOf(
          school,
          pupil,
          cards.filter(({ studentId }) => studentId === pupil.id),
          year,
        ),
      );
      return { grade, next, plan: planPromotion(candidates, policy, !!next, overrides) };
    },

    /** What was decided about a pupil's year. */
    outcomeOf: (pupil: Pupil, yearId: string) =>
      moves.find(move => move.pupil === pupil && move.fromId === yearId)?.outcome,

    begin,

    move: (pupilId: string, fromId: string, toId: string, outcome: PromotionOutcome) => {
      const pupil = find(records.pupils, pupilId);
      const { sequence } = find(records.grades, pupil.gradeId);
      const next = records.grades.find(grade => grade.sequence === sequence + 1);
      // A pupil who moves on or repeats gets a new enrolment and no class yet. PROMOTED needs a
      // year group above the present one.
      const there =
        outcome === 'GRADUATED'
          ? {}
          : {
              gradeId: outcome === 'PROMOTED' ? next!.id : pupil.gradeId,
              sectionId: '',
              enrolmentId: randomUUID(),
            };
      // Takes effect at once, unlike a change of year group, which waits for begin.
      if (outcome === 'GRADUATED') pupil.status = 'GRADUATED';
      moves.push({ pupil, fromId, toId, outcome, there, hasBegun: false });
      // If the new year is already running, nothing else would start this move.
      if (toId === activeYear(records)?.id) begin(toId);
    },
  };
});

/**
 * An empty list would give NaN, so callers make sure that there is at least one number.
 */
const mean = (numbers: number[]) => numbers.reduce((sum, number) => sum + number, 0) / numbers.length;

/** What a pupil's year comes to, from the report cards of its terms. */
function yearOf(
  school: School,
  pupil: Pupil,
  cards: ReportCard[],
  { startsOn, endsOn }: { startsOn: string; endsOn: string },
): PromotionCandidate {
  const { sections, subjects } = school.records;
  const results = cards.flatMap(card => card.subjects);
  // Averages each subject over the terms before judging it: 44 and 58 make 51, which is a pass
  // despite the weak term.
  const perSubject = [...new Set(results.map(({ subjectId }) => subjectId))].map(id => ({
    isCore: subjects.find(subject => subject.id === id)?.category === 'CORE',
    percent: mean(
      results.filter(({ subjectId }) => subjectId === id).map(({ finalPercent }) => finalPercent),
    ),
  }));
  // Exactly 50 passes. This limit is separate from the minimum in the policy.
  const failed = perSubject.filter(({ percent }) => percent < 50);
  const { sessions, attendancePercent } = attendanceOf(school).standingOf(pupil, startsOn, endsOn);
  // Without cards the average and the lowest subject are null, yet resultsPublished is true,
  // because every holds for an empty list.
  return {
    enrollmentId: pupil.enrolmentId,
    studentId: pupil.id,
    studentName: fullName(pupil),
    studentNumber: pupil.studentNumber,
    sectionName: sections.find(({ id }) => id === pupil.sectionId)?.name ?? '',
    averagePercent: cards.length ? mean(cards.map(({ averagePercent }) => Number(averagePercent))) : null,
    resultsPublished: cards.every(({ status }) => status === 'PUBLISHED'),
    lowestSubjectPercent: perSubject.length ? Math.min(...perSubject.map(({ percent }) => percent)) : null,
    subjectsFailed: failed.length,
    coreSubjectsFailed: failed.filter(({ isCore }) => isCore).length,
    subjectsPassed: perSubject.length - failed.length,
    attendanceSessions: sessions,
    attendancePercent,
  };
}
