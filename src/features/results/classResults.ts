import type { GradeStatus } from '@/domain/academic';
import { round2 } from '@/domain/calculations';
import type { ReadinessReport } from '@/features/gradebook/handIn';
import type { Decimal } from '@/features/gradebook/markGrid';
import { RESULT_CHAIN, rankOf } from '@/features/results/chain';
import { compareNames, nameOf } from '@/ui/names';
import { asNumber, plural } from '@/ui/numbers';
import { dotted, listed } from '@/ui/words';

/** One subject on a report card. */
export interface SubjectResult {
  id: string;
  subjectId: string;
  subject: { name: string };
  /** The account of whoever teaches it in this class. */
  teacherId: string | null;
  teacher: { name: string } | null;
  status: GradeStatus;
  /** Why it was sent back to its teacher. */
  returnNote: string | null;
  continuousPercent: Decimal | null;
  examinationPercent: Decimal | null;
  finalPercent: Decimal;
  letter: string;
}

/** What one pupil has reached in one term. */
export interface TermReportCard {
  id: string;
  enrollmentId: string;
  studentId: string;
  student?: { firstName: string; lastName: string; studentNumber: string };
  status: GradeStatus;
  averagePercent: Decimal;
  gpa: Decimal;
  /** None until every subject of the class is computed. */
  classRank: number | null;
  subjectsPassed: number;
  subjectsFailed: number;
  subjectsTotal: number;
  /** 0 when no register of the term names the pupil. */
  attendanceTotal: number;
  attendancePercent: Decimal;
  subjects?: SubjectResult[];
}

const lowest = (statuses: readonly string[]) => Math.min(...statuses.map(rankOf));

/** A class stands where its least advanced card does. */
export const stageOf = (cards: readonly TermReportCard[]) =>
  RESULT_CHAIN[cards.length ? lowest(cards.map(({ status }) => status)) : 0];

export const isRanked = (cards: readonly TermReportCard[]) =>
  cards.some(({ classRank }) => classRank !== null);

export const pupilName = ({ student, studentId }: TermReportCard) => (student ? nameOf(student) : studentId);

export const statusLabel = (status: string) => status.toLowerCase().replace('_', ' ');

interface SubjectOfClass {
  id: string;
  name: string;
  teacherId: string | null;
  teacher?: string;
  results: { card: TermReportCard; result: SubjectResult }[];
}

function subjectsOf(cards: readonly TermReportCard[]): SubjectOfClass[] {
  const subjects = new Map<string, SubjectOfClass>();
  for (const card of cards) {
    for (const result of card.subjects ?? []) {
      const { subjectId: id, subject, teacherId, teacher } = result;
      const known = subjects.get(id);
      if (known) known.results.push({ card, result });
      else {
        const results = [{ card, result }];
        subjects.set(id, { id, name: subject.name, teacherId, teacher: teacher?.name, results });
      }
    }
  }
  return [...subjects.values()];
}

/** How far each subject of the class has got, the least advanced first. */
export const subjectStages = (cards: readonly TermReportCard[]) =>
  subjectsOf(cards)
    .map(({ results, ...subject }) => ({
      ...subject,
      rank: lowest(results.map(({ result }) => result.status)),
    }))
    .sort((a, b) => a.rank - b.rank || compareNames(a.name, b.name));

/** Names the subjects in which pupils have no result yet: their report cards would go out without it. */
export function lackingResults({ subjects }: ReadinessReport): string {
  const lacking = subjects.flatMap(({ subjectName, pupils }) => {
    const { length } = pupils.filter(({ status }) => !status);
    return length ? `${subjectName} (${plural(length, 'pupil')})` : [];
  });
  return lacking.length ? `No results yet: ${listed(lacking)}` : '';
}

export function waitingOn(stages: readonly { name: string; rank: number }[], lacking: string): string {
  const behind = stages.filter(({ rank }) => rank === stages[0].rank);
  if (behind.length === stages.length) return lacking || 'Every subject is at the same stage.';
  return `Waiting on ${behind.map(({ name }) => name).join(', ')}${lacking && `\n${lacking}`}`;
}

export interface SubjectToCheck extends SubjectOfClass {
  /** How many of its results an approver has yet to check. */
  waiting: number;
  /** How many are with the teacher again. */
  returned: number;
}

export const isReturned = ({ status, returnNote }: SubjectResult) => status === 'DRAFT' && !!returnNote;

/** The subjects that an approver has something to do with, those with the most to check first. */
export const subjectsToCheck = (cards: readonly TermReportCard[]): SubjectToCheck[] =>
  subjectsOf(cards)
    .map(subject => ({
      ...subject,
      results: subject.results.sort((a, b) => compareNames(pupilName(a.card), pupilName(b.card))),
      waiting: subject.results.filter(({ result }) => result.status === 'SUBMITTED').length,
      returned: subject.results.filter(({ result }) => isReturned(result)).length,
    }))
    .filter(({ waiting, returned }) => waiting || returned)
    .sort((a, b) => b.waiting - a.waiting || compareNames(a.name, b.name));

export function classFigures(cards: readonly TermReportCard[]) {
  const averages = cards.map(({ averagePercent }) => asNumber(averagePercent));
  const passing = cards.filter(({ subjectsFailed }) => subjectsFailed === 0);
  return {
    average: `${round2(averages.reduce((sum, average) => sum + average, 0) / cards.length)}%`,
    highest: `${Math.max(...averages)}%`,
    passedAll: `${passing.length}/${cards.length}`,
  };
}

export const cardDetail = (card: TermReportCard) =>
  dotted(
    card.student?.studentNumber,
    `${asNumber(card.averagePercent).toFixed(2)}% · GPA ${asNumber(card.gpa).toFixed(2)}`,
    `${card.subjectsPassed}/${card.subjectsTotal} passed`,
    card.attendanceTotal === 0
      ? 'Attendance not marked'
      : `${asNumber(card.attendancePercent).toFixed(1)}% attendance`,
  );

/** A part of a subject's mark, which a pupil may not have yet. */
const partOf = (percent: Decimal | null) => (percent === null ? '—' : `${asNumber(percent).toFixed(1)}%`);

export function markDetail({ returnNote, letter, ...result }: SubjectResult): string {
  const final = asNumber(result.finalPercent).toFixed(1);
  const marks = `Coursework ${partOf(result.continuousPercent)} · Exam ${partOf(result.examinationPercent)} · Final ${final}% ${letter}`;
  return returnNote ? `${marks}\nSent back: ${returnNote}` : marks;
}
