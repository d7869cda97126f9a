/**
 * The kinds of records that have an id. The place in this list is part of the id, so new kinds go to the end.
 */
const KINDS = [
  'school',
  'campus',
  'year',
  'term',
  'grade',
  'subject',
  'section',
  'pupil',
  'enrolment',
  'guardian',
  'staff',
  'account',
  'file',
  'conversation',
  'notice',
] as const;

export type Kind = (typeof KINDS)[number];

/** A valid identifier that stays the same at every start, so that a link or a test can name a record. */
export function idOf(kind: Kind, number: number): string {
  const place = (KINDS.indexOf(kind) + 1).toString(16).padStart(8, '0');
  return `${place}-0000-4000-8000-${number.toString(16).padStart(12, '0')}`;
}
