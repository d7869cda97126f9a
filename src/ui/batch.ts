/** What became of many at once: how many went through, and why the others did not. */
export interface BatchOutcome {
  succeeded: number;
  failed: { name: string; reason: string }[];
}

const NAMED = 3;

/** The first of those who were refused, with the reasons, for the detail of a toast. */
export function refusals({ failed }: BatchOutcome): string {
  if (!failed.length) return 'Every one went through.';
  const first = failed.slice(0, NAMED).map(({ name, reason }) => `${name} — ${reason}`);
  return `${failed.length} did not: ${first.join('; ')}${failed.length > NAMED ? ' …' : ''}`;
}
