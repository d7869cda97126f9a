import { forgetAfterSession } from '@/client/forgetting';
import { isUnanswered } from '@/client/unanswered';
import { confirm } from '@/ui/confirm';

/** What reminders without an answer were about: who sends another must know that they may have gone out. */
const inDoubt = new Set<string>();
forgetAfterSession(() => inDoubt.clear());

/** Once it is known what became of the reminders about these. */
export const settleReminders = (ids: readonly string[]) => ids.forEach(id => inDoubt.delete(id));

/** To be told before the next reminder about one of these; undefined where there is no doubt. */
export const reminderInDoubt = (ids: readonly string[]) =>
  ids.some(id => inDoubt.has(id))
    ? 'The last reminder has had no answer, and may have gone out already.'
    : undefined;

/** Whether these may be reminded of: asks only where there is a doubt. */
export async function mayRemindAbout(ids: readonly string[], question: string) {
  const doubt = reminderInDoubt(ids);
  return !doubt || confirm(question, 'Remind', 'Not now', doubt);
}

/** Sends a reminder about these: invoices, pupils or an extra payment. */
export async function remindAbout<Answer>(ids: readonly string[], send: () => Promise<Answer>) {
  const first = ids.filter(id => !inDoubt.has(id));
  for (const id of first) inDoubt.add(id);
  try {
    const answer = await send();
    settleReminders(ids);
    return answer;
  } catch (failure) {
    // A refusal says nothing of an earlier one.
    if (!isUnanswered(failure)) settleReminders(first);
    throw failure;
  }
}
