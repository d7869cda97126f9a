/*
 * Turns a stored summary into the plain texts of a form and back again. textsOf goes one way,
 * parentVersionOf and studentVersionOf the other, and isStored sends both sides through the same
 * path to compare them.
 */
import type { ParentVersion, StudentVersion, TermSummary } from '@/client/endpoints/ai';

/** A summary as it stands in its form. A list is one text with a line for each of its points. */
export interface SummaryTexts {
  overview: string;
  strengths: string;
  improve: string;
  attendance: string;
  home: string;
  closing: string;
  didWell: string;
  workOn: string;
  goals: string;
  message: string;
}

const joined = (points: string[] | undefined) => points?.join('\n') ?? '';
/**
 * Spaces around a point and blank lines are dropped: 'Reads well \n\n Helps others' gives two
 * points.
 */
const pointsOf = (text: string) =>
  text
    .split('\n')
    .map(line => line.trim())
    .filter(Boolean);

/**
 * A version or field that is absent becomes '', so the form has a string everywhere.
 */
export const textsOf = ({ parentVersion, studentVersion }: TermSummary): SummaryTexts => ({
  overview: parentVersion?.overview ?? '',
  strengths: joined(parentVersion?.academic_strengths),
  improve: joined(parentVersion?.areas_to_improve),
  attendance: parentVersion?.attendance_and_conduct ?? '',
  home: joined(parentVersion?.home_support_recommendations),
  closing: parentVersion?.closing ?? '',
  didWell: studentVersion?.what_you_did_well ?? '',
  workOn: studentVersion?.what_to_work_on ?? '',
  goals: joined(studentVersion?.goals_for_next_term),
  message: studentVersion?.message_for_you ?? '',
});

export const parentVersionOf = (texts: SummaryTexts): ParentVersion => ({
  overview: texts.overview.trim(),
  academic_strengths: pointsOf(texts.strengths),
  areas_to_improve: pointsOf(texts.improve),
  attendance_and_conduct: texts.attendance.trim(),
  home_support_recommendations: pointsOf(texts.home),
  closing: texts.closing.trim(),
});

export const studentVersionOf = (texts: SummaryTexts): StudentVersion => ({
  what_you_did_well: texts.didWell.trim(),
  what_to_work_on: texts.workOn.trim(),
  goals_for_next_term: pointsOf(texts.goals),
  message_for_you: texts.message.trim(),
});

/** Whether the school has a summary in just these words. */
export function isStored(summary: TermSummary, texts: SummaryTexts) {
  // Both sides are built by the same functions, so their keys come in the same order and the JSON
  // can be compared as text. Extra spaces or blank lines do not count as a change.
  const words = (written: SummaryTexts) =>
    JSON.stringify([parentVersionOf(written), studentVersionOf(written)]);
  return words(textsOf(summary)) === words(texts);
}
