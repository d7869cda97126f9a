import type { Intake } from './application';

const bare = (name: string) => name.toLowerCase().replace(/[^\p{L}\p{M}\p{N}]/gu, '');

/** The grade that a paper form names, however that sets its spaces and dots. */
export const gradeCalled = (name: string | null | undefined, seats: Intake['seats']) =>
  seats.find(({ gradeLevel }) => bare(gradeLevel.name) === bare(name ?? ''))?.gradeLevel;
