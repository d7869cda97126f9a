import { useQueryClient } from '@tanstack/react-query';
import { paymentAutomation, type AutomationSettings } from '@/client/endpoints/paymentAutomation';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Rise } from '@/ui/Rise';
import { Section } from '@/ui/Section';
import { SwitchRow } from '@/ui/SwitchRow';
import type { useEdits } from '@/ui/useEdits';
import type { OwnerChanges } from './useOwnerChange';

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
  maxTxAgeDays,
  pendingWaitHours,
});

export type Rules = ReturnType<typeof rulesOf>;

const wholeOf = (typed: string) => Number(typed) || 0;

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
  const save = async () => {
    // Another owner may have changed other rules since this page was read.
    const overview = await paymentAutomation.overview();
    const sent = { ...rulesOf(overview.settings), ...edits };
    await paymentAutomation.setRules(sent);
    cache.setQueryData(['payment-automation'], { ...overview, settings: { ...overview.settings, ...sent } });
    settle(sent);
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
        keyboardType="decimal-pad"
        value={rules.amountTolerance}
        onChangeText={amountTolerance => edit({ amountTolerance })}
      />
      <Field
        label="Oldest transaction accepted (days)"
        keyboardType="number-pad"
        value={String(rules.maxTxAgeDays)}
        onChangeText={typed => edit({ maxTxAgeDays: wholeOf(typed) })}
      />
      <Field
        label="Wait for the SMS (hours)"
        hint="After this a claim goes to the finance office."
        keyboardType="number-pad"
        value={String(rules.pendingWaitHours)}
        onChangeText={typed => edit({ pendingWaitHours: wholeOf(typed) })}
      />
      {isEdited && (
        <Rise>
          <Button label="Save rules" busy={changes.busy} onPress={() => changes.run(save, 'Rules saved')} />
        </Rise>
      )}
    </>
  );
}
