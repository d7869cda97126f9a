import { localDate, utcDate } from '@/device/clock';

const DAY = 24 * 60 * 60_000;

export const TERM_STRUCTURES = [
  { value: 'SEMESTER', label: 'Two semesters', terms: ['First semester', 'Second semester'] },
  { value: 'TRIMESTER', label: 'Three terms', terms: ['First term', 'Second term', 'Third term'] },
  {
    value: 'QUARTER',
    label: 'Four quarters',
    terms: ['First quarter', 'Second quarter', 'Third quarter', 'Fourth quarter'],
  },
] as const;
export type TermStructure = (typeof TERM_STRUCTURES)[number]['value'];

export interface ProposedTerm {
  sequence: number;
  name: string;
  startsOn: string;
  endsOn: string;
}

/**
 * The year that a school most likely opens on a day, from September to June. Until the summer the first one is the year
 * that is running, and any other the next.
 */
export function likelyYear(isFirst: boolean, today = localDate()) {
  const isRunning = isFirst && today.slice(5) < '07-01';
  const start = Number(today.slice(0, 4)) - (isRunning ? 1 : 0);
  return { year: start - 7, startsOn: `${start}-09-11`, endsOn: `${start + 1}-06-30` };
}

/** Terms of equal length, each ending the day before the next begins; none while the dates make no year. */
export function proposeTerms(structure: TermStructure, startsOn: string, endsOn: string): ProposedTerm[] {
  const { terms } = TERM_STRUCTURES.find(({ value }) => value === structure)!;
  // In UTC, where every day has 24 hours.
  const start = Date.parse(startsOn);
  const length = (Date.parse(endsOn) - start) / terms.length;
  if (!(length > 0)) return [];
  const dayAt = (moment: number) => utcDate(new Date(moment));
  return terms.map((name, index) => ({
    sequence: index + 1,
    name,
    startsOn: dayAt(start + index * length),
    endsOn: dayAt(start + (index + 1) * length - DAY),
  }));
}
