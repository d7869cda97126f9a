/** What became of many at once: how many went through, and why the others did not. */
export interface BatchOutcome {
  succeeded: number;
  failed: { name: string; reason: string }[];
}

const NAMED = 3;

/** The first of those who were refused, each with the reason. */
export const firstRefused = ({ failed }: BatchOutcome) =>
  failed
    .slice(0, NAMED)
    .map(({ name, reason }) => `${name} — ${reason}`)
    .join('; ');

/** The same for the detail of a toast, with how many there are. */
export function refusals(outcome: BatchOutcome): string {
  const { length } = outcome.failed;
  if (!length) return 'Every one went through.';
  return `${length} did not: ${firstRefused(outcome)}${length > NAMED ? ' …' : ''}`;
}
