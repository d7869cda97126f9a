/*
 * Holds the written summaries of pupils' terms for each school and plays the part of the writer. A
 * summary begins in start, usually queued; repeated calls of look move it on until write fills
 * both versions from the facts that factsOf gathers out of the report cards and the AI settings.
 * The first call of ofClass for a class and term also lays down a few finished examples. All
 * functions work on the same list and change its objects in place.
 */
import { randomUUID } from 'node:crypto';
import type { ParentVersion, StudentVersion, SummaryStatus, TermSummary } from '@/client/endpoints/ai';
import { find } from '../area';
import { AGE_BANDS, aiSettingsOf } from './ai';
import { idOf } from './ids';
import { perSchool } from './perSchool';
import { pupilsOf, type Pupil } from './pupils';
import { reportCardsOf } from './reportCards';
import { termOf } from './years';

export interface Summary {
  id: string;
  pupilId: string;
  sectionId: string;
  termId: string;
  status: SummaryStatus;
  source: TermSummary['source'];
  regenerationsLeft: number;
  parentVersion: ParentVersion | null;
  studentVersion: StudentVersion | null;
  /**
   * A wish for the wording; write adds it to the end of the parents' overview.
   */
  guidance: string;
  similar: boolean;
  issues: string[];
  /** How often somebody has looked since it was ordered: it is written while they wait. */
  looks: number;
}

/** What was written of the pupils' terms. */
export const summariesOf = perSchool(school => {
  const { records } = school;
  const summaries: Summary[] = [];
  const pupilOf = ({ pupilId }: Summary) => find(records.pupils, pupilId);

  // Gathered afresh on each call, so changed marks or settings show at once. The pupil must have a
  // report card for that class and term, since the card is used without a check.
  const factsOf = (summary: Summary): TermSummary['factSheet'] => {
    const { preferences } = aiSettingsOf(school);
    const section = find(records.sections, summary.sectionId);
    const grade = find(records.grades, section.gradeId);
    const cards = reportCardsOf(school, section.id, summary.termId);
    const card = cards.find(({ studentId }) => studentId === summary.pupilId)!;
    // Takes the first band whose last grade is not below the pupil's, so AGE_BANDS has to run from
    // young to old and reach the highest grade.
    const [band] = AGE_BANDS.find(([, last]) => grade.sequence <= last)!;
    // The mean over the class, this pupil included: 70, 80 and 81 give "77.0". It is asked only
    // for subjects on the pupil's own card, so there is at least one mark to divide by.
    const meanOf = (subjectId: string) => {
      const all = cards.flatMap(({ subjects }) =>
        subjects.filter(subject => subject.subjectId === subjectId).map(({ finalPercent }) => finalPercent),
      );
      return (all.reduce((sum, percent) => sum + percent, 0) / all.length).toFixed(1);
    };
    // Where a setting is off, position or class_mean is left out altogether and not sent as null,
    // because spreading false adds nothing.
    return {
      student: { grade_level: grade.name, term: termOf(records, summary.termId).name },
      overall: {
        average: Number(card.averagePercent).toFixed(1),
        ...(preferences.includePosition && { position: card.classRank }),
        class_size: cards.length,
      },
      subjects: card.subjects.map(({ subjectId, subject, finalPercent, letter }) => ({
        id: subjectId,
        name: subject.name,
        score: finalPercent.toFixed(1),
        grade: letter,
        ...(preferences.includeClassMean && { class_mean: meanOf(subjectId) }),
      })),
      attendance: { percent: card.attendancePercent },
      class_teacher_remark: card.remark,
      options: { include_student_version: preferences.studentVersionBands.includes(band) },
    };
  };

  /** The practice writer: plain sentences from the facts. */
  const write = (summary: Summary) => {
    const { firstName } = pupilOf(summary);
    const { subjects, attendance } = factsOf(summary);
    // Scores are texts here and must be compared as numbers: as texts, "9.5" would come before
    // "85.0". With a single subject there is no second, and best is named twice.
    const [best, second] = [...subjects]
      .sort((a, b) => Number(b.score) - Number(a.score))
      .map(({ name }) => name);
    const weakest = [...subjects].sort((a, b) => Number(a.score) - Number(b.score))[0]!.name;
    // Closes the guidance with a full stop unless it ends in a mark of its own: "Praise her
    // reading" becomes "Praise her reading.", while "Well done!" stays.
    const asked = summary.guidance ? ` ${summary.guidance.replace(/[^.!?]$/, '$&.')}` : '';
    summary.parentVersion = {
      overview: `${firstName} has worked steadily this term and takes part in class.${asked}`,
      academic_strengths: [`Confident in ${best}`, `Careful work in ${second ?? best}`],
      areas_to_improve: [`More practice in ${weakest}`],
      attendance_and_conduct: `${firstName} was at school on ${attendance?.percent}% of the days.`,
      home_support_recommendations: ['Ask what was new today', `Ten minutes of ${weakest} after supper`],
      closing: 'Thank you for your support at home.',
    };
    summary.studentVersion = {
      what_you_did_well: `You did your best work in ${best}.`,
      what_to_work_on: `Take your time with ${weakest}, and ask when something is not clear.`,
      goals_for_next_term: [`Five exercises of ${weakest} a week`, 'Homework before supper'],
      message_for_you: 'Keep going: you are closer than you think.',
    };
  };

  const start = (pupil: Pupil, termId: string, more: Partial<Summary>): Summary => {
    // The given values are spread last and so win over the defaults, which lets ofClass set a
    // fixed id and a status other than QUEUED.
    const summary: Summary = {
      id: randomUUID(),
      pupilId: pupil.id,
      sectionId: pupil.sectionId,
      termId,
      status: 'QUEUED',
      source: 'AI',
      regenerationsLeft: 3,
      parentVersion: null,
      studentVersion: null,
      guidance: '',
      similar: false,
      issues: [],
      looks: 0,
      ...more,
    };
    summaries.push(summary);
    return summary;
  };

  // Classes and terms that have their examples already. Without it, each call of ofClass would add
  // them again.
  const begun = new Set<string>();
  /** Those of a class. The first few were there before anybody looked. */
  const ofClass = (sectionId: string, termId: string) => {
    const key = `${sectionId} ${termId}`;
    if (!begun.has(key)) {
      begun.add(key);
      const cards = reportCardsOf(school, sectionId, termId);
      // Pupils without a report card are passed over, because write could not gather facts for
      // them.
      const pupils = pupilsOf(records, sectionId).filter(({ id }) =>
        cards.some(({ studentId }) => studentId === id),
      );
      // One example for each of the first five pupils; a smaller class gets fewer. Writing leaves
      // the status alone, so each keeps the one from BEFORE.
      BEFORE.forEach((more, index) => {
        const pupil = pupils[index];
        if (!pupil) return;
        write(start(pupil, termId, { id: idOf('summary', `${key} ${index}`), ...more }));
      });
    }
    return summaries.filter(summary => summary.sectionId === sectionId && summary.termId === termId);
  };

  return {
    ofClass,
    start,
    factsOf,
    pupilOf,
    // The examples can be found only once ofClass has run for their class and term.
    find: (id: string) => find(summaries, id, 'summary'),
    /** It is written while somebody waits for it. */
    look: (summary: Summary) => {
      // Only a waiting summary moves on, so a text that is written is not overwritten by looking.
      // From QUEUED with no looks, the first look changes nothing visible, the second shows
      // GENERATING, and the third writes the text and makes it ready for review.
      if (!['QUEUED', 'GENERATING'].includes(summary.status)) return summary;
      summary.looks += 1;
      if (summary.looks === 2) summary.status = 'GENERATING';
      if (summary.looks > 2) {
        write(summary);
        summary.status = 'READY_FOR_REVIEW';
      }
      return summary;
    },
    /** What a family may read: nothing that its teacher has not approved. None where nobody has begun one. */
    ofPupil: ({ id }: Pupil, termId: string) =>
      summaries.findLast(summary => summary.pupilId === id && summary.termId === termId),
  };
});

/**
 * Matched to pupils by position, which is also part of each example's id: a new entry in the
 * middle would change whose example is which.
 */
const BEFORE: Partial<Summary>[] = [
  { status: 'READY_FOR_REVIEW' },
  { status: 'NEEDS_ATTENTION', issues: ['It names a mark that is not among the facts.'] },
  { status: 'READY_FOR_REVIEW', similar: true },
  { status: 'APPROVED' },
  { status: 'OUTDATED', regenerationsLeft: 0 },
];
