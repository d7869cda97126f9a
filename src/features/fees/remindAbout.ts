import { forgetAfterSession } from '@/client/forgetting';
import { isUnanswered } from '@/client/unanswered';

/** What reminders without an answer were about. The school keeps nothing that would tell whether they went out. */
const inDoubt = new Set<string>();
forgetAfterSession(() => inDoubt.clear());

/** To be asked before the next reminder about one of these: undefined where none may have gone out unheard. */
export const reminderInDoubt = (ids: readonly string[]) =>
  ids.some(id => inDoubt.has(id))
    ? 'The last reminder has had no answer, and may have gone out already.'
    : undefined;

/** Sends a reminder about these invoices, or this extra payment. */
export async function remindAbout<Answer>(ids: readonly string[], send: () => Promise<Answer>) {
  const first = ids.filter(id => !inDoubt.has(id));
  for (const id of first) inDoubt.add(id);
  try {
    const answer = await send();
    for (const id of ids) inDoubt.delete(id);
    return answer;
  } catch (failure) {
    // A refusal says nothing of an earlier one.
    if (!isUnanswered(failure)) for (const id of first) inDoubt.delete(id);
    throw failure;
  }
}
