import { useQueryClient } from '@tanstack/react-query';
import { paymentAutomation, type AutomationSettings } from '@/client/endpoints/paymentAutomation';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { amountIn, FIGURES, readCount } from '@/ui/figure';
import { Rise } from '@/ui/Rise';
import { Section } from '@/ui/Section';
import { SwitchRow } from '@/ui/SwitchRow';
import type { useEdits } from '@/ui/useEdits';
import type { OwnerChanges } from './useOwnerChange';

/** The rules as the form holds them: its figures are texts, for they are typed. */
const rulesOf = ({
  requireNameMatch,
  requireReceiptPhoto,
  amountTolerance,
  maxTxAgeDays,
  pendingWaitHours,
}: AutomationSettings) => ({
  requireNameMatch,
  requireReceiptPhoto,
  amountTolerance,
  maxTxAgeDays: String(maxTxAgeDays),
  pendingWaitHours: String(pendingWaitHours),
});

export type Rules = ReturnType<typeof rulesOf>;

type RulesSectionProps = {
  settings: AutomationSettings;
  /** What is changed of them and not saved yet. */
  held: ReturnType<typeof useEdits<Rules>>;
  changes: OwnerChanges;
};

/** How closely the bank’s message has to agree with a family’s receipt. */
export function RulesSection({ settings, held, changes }: RulesSectionProps) {
  const cache = useQueryClient();
  const { edits, isEdited, settle } = held;
  const rules = { ...rulesOf(settings), ...edits };
  const edit = (change: Partial<Rules>) => {
    held.edit(change);
    // What is put back as it was is nothing to save, and holds nobody on the page. A save under way changes what it was.
    if (!changes.busy) settle(rulesOf(settings));
  };
  const areRead =
    FIGURES.amount.isRead(rules.amountTolerance) &&
    [rules.maxTxAgeDays, rules.pendingWaitHours].every(FIGURES.count.isRead);
  const save = async () => {
    // Another owner may have changed other rules since this page was read.
    const overview = await paymentAutomation.overview();
    const typed = { ...rulesOf(overview.settings), ...edits };
    const sent = {
      ...typed,
      amountTolerance: amountIn(typed.amountTolerance),
      maxTxAgeDays: readCount(typed.maxTxAgeDays),
      pendingWaitHours: readCount(typed.pendingWaitHours),
    };
    await paymentAutomation.setRules(sent);
    cache.setQueryData(['payment-automation'], { ...overview, settings: { ...overview.settings, ...sent } });
    settle(typed);
  };

  return (
    <>
      <Section title="Rules" footer="The safe defaults suit most schools.">
        <SwitchRow
          title="Payer’s name must match"
          detail="Off by default: parents often pay from a relative’s account."
          value={rules.requireNameMatch}
          onChange={requireNameMatch => edit({ requireNameMatch })}
        />
        <SwitchRow
          title="Families must still attach a photo"
          detail="Off by default: the transaction id is enough when the bank confirms it."
          value={rules.requireReceiptPhoto}
          onChange={requireReceiptPhoto => edit({ requireReceiptPhoto })}
        />
      </Section>
      <Field
        label="Amount tolerance (birr)"
        hint="0 means the SMS must show exactly what the periods cost."
        figure="amount"
        value={rules.amountTolerance}
        onChangeText={amountTolerance => edit({ amountTolerance })}
      />
      <Field
        label="Oldest transaction accepted (days)"
        figure="count"
        value={rules.maxTxAgeDays}
        onChangeText={maxTxAgeDays => edit({ maxTxAgeDays })}
      />
      <Field
        label="Wait for the SMS (hours)"
        hint="After this a claim goes to the finance office."
        figure="count"
        value={rules.pendingWaitHours}
        onChangeText={pendingWaitHours => edit({ pendingWaitHours })}
      />
      {isEdited && (
        <Rise>
          <Button
            label="Save rules"
            disabled={!areRead}
            busy={changes.busy}
            onPress={() => changes.run(save, 'Rules saved')}
          />
        </Rise>
      )}
    </>
  );
}
