/*
 * Splits the ticked invoices of the list by status, so that one mixed selection can have its
 * drafts issued and its other invoices reminded about, each by its own button. Each button hands
 * its ids to a change that makes the request, words the result and then drops the ticks. Issuing
 * starts at the press, while reminding first waits for a yes.
 */
import { finance } from '@/client/endpoints/finance';
import { mayRemindAbout, remindAbout } from '@/features/fees/remindAbout';
import { firstRefused, forMany, type BatchOutcome } from '@/ui/batch';
import { Button } from '@/ui/Button';
import { plural } from '@/ui/numbers';
import { TickBar } from '@/ui/TickBar';
import { useChange } from '@/ui/useChange';
import type { useTicks } from '@/ui/useTicks';
import type { Invoice } from './invoice';
import type { ListedInvoice } from './InvoicesScreen';

type TickedInvoicesProps = {
  /** Also of those that the list does not show now. */
  ticks: ReturnType<typeof useTicks>;
  /** The ticked ones in the list. */
  invoices: readonly ListedInvoice[];
};

/** Issues the ticked drafts together, or reminds the families of the ticked invoices that are owed. */
export function TickedInvoices({ ticks, invoices }: TickedInvoicesProps) {
  const drafted = invoices.filter(({ status }) => status === 'DRAFT').map(({ id }) => id);
  // Whatever is no draft lands here, a paid or cancelled invoice too; the answer counts those as
  // skipped.
  const outstanding = invoices.filter(({ status }) => status !== 'DRAFT').map(({ id }) => id);

  const issueAll = (ids: string[]) => finance.issueInvoices<BatchOutcome>(ids);
  const issue = useChange(forMany(issueAll), {
    touches: [['finance']],
    // Reads each invoice afresh and takes any status but DRAFT as issued. With 5 ids of which 2
    // are still drafts, 3 succeeded and those 2 are listed by the student's name.
    lookUp: async ids => {
      // Not in the list of drafts: it is cut short, and new ones may have pushed these out of it.
      const now = await Promise.all(ids.map(id => finance.invoice<Invoice>(id)));
      const left = now.filter(({ status }) => status === 'DRAFT');
      const succeeded = ids.length - left.length;
      const failed = left.map(({ student: { name } }) => ({ name, reason: 'It is still a draft.' }));
      // Gives 0, which is falsy, instead of an outcome when not one invoice has left the draft
      // state.
      return succeeded && { succeeded, failed };
    },
    done: outcome => [
      `${plural(outcome.succeeded, 'invoice')} issued`,
      outcome.failed.length
        ? `${outcome.failed.length} could not: ${firstRefused(outcome)}`
        : 'Every one went through.',
    ],
    failed: 'Nothing was issued',
    // Passes every ticked id, not only the drafts: with 3 drafts among 5 ticked invoices, all 5
    // lose their tick.
    onDone: () => ticks.remove(ticks.ids),
  });
  const remind = useChange(
    (invoiceIds: string[]) =>
      remindAbout(invoiceIds, () =>
        finance.remind<{ reminded?: number; skipped?: number }>({ dryRun: false, invoiceIds }),
      ),
    {
      touches: [['finance']],
      // A count that the answer leaves out is taken as 0.
      done: ({ reminded = 0, skipped = 0 }) => [
        `${plural(reminded, 'family', 'families')} reminded`,
        skipped > 0
          ? `${skipped} were skipped — a paid or cancelled invoice is never chased.`
          : 'Sent to whoever pays the bill.',
      ],
      failed: 'Nothing was sent',
      onDone: () => ticks.remove(ticks.ids),
    },
  );

  const askAndRemind = async () => {
    const question = `Remind about ${plural(outstanding.length, 'invoice')} again?`;
    // Nothing is sent unless the answer is yes, and the ids sent are those that the question
    // counted.
    if (await mayRemindAbout(outstanding, question)) remind.run(outstanding);
  };

  return (
    <TickBar
      label={`${ticks.ids.length} ticked · ${drafted.length} drafted · ${outstanding.length} outstanding`}
    >
      <Button variant="outline" label="Clear" onPress={ticks.clear} />
      <Button
        label={drafted.length ? `Issue ${drafted.length}` : 'Issue'}
        disabled={!drafted.length}
        busy={issue.busy}
        onPress={() => issue.run(drafted)}
      />
      <Button
        variant="tinted"
        label="Remind"
        disabled={!outstanding.length}
        busy={remind.busy}
        onPress={() => void askAndRemind()}
      />
    </TickBar>
  );
}
