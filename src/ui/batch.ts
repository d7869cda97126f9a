import { ToldError } from '@/client/errorText';

/** What became of many at once: how many went through, and why the others did not. */
export interface BatchOutcome {
  succeeded: number;
  failed: { name: string; reason: string }[];
  /** How many more did not, where the answer that named them was lost. */
  unnamed?: number;
}

/** The outcome for those who were `asked`, as the school's list tells it where the answer was lost. */
export function outcomeIn(list: readonly { student: { id: string } }[], asked: readonly string[]) {
  const succeeded = list.filter(({ student }) => asked.includes(student.id)).length;
  return succeeded && { succeeded, failed: [], unnamed: asked.length - succeeded };
}

const NAMED = 3;

/** The first of those who were refused, each with the reason. */
export const firstRefused = ({ failed }: BatchOutcome) =>
  failed
    .slice(0, NAMED)
    .map(({ name, reason }) => `${name} — ${reason}`)
    .join('; ');

/** The same for the detail of a toast, with how many there are, and what follows where not all are named. */
export function refusals(outcome: BatchOutcome, more = ' …'): string {
  if (outcome.unnamed) return `${outcome.unnamed} did not.`;
  const { length } = outcome.failed;
  if (!length) return 'Every one went through.';
  return `${length} did not: ${firstRefused(outcome)}${length > NAMED ? more : ''}`;
}

/** A step for many at once fails where not one went through: the form stays, and the reasons are told as such. */
export const forMany =
  <Sent>(take: (sent: Sent) => Promise<BatchOutcome>) =>
  async (sent: Sent): Promise<BatchOutcome> => {
    const outcome = await take(sent);
    if (!outcome.succeeded) throw new ToldError(refusals(outcome));
    return outcome;
  };
