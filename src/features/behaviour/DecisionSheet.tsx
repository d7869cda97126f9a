/*
 * Records the outcome and findings of one incident through a sheet that also asks for a reason.
 * Outcome and findings are held here, the reason comes from ReasonSheet on confirming, and all
 * three go out in one call.
 */
import { useState } from 'react';
import { wellbeing, type DisciplineIncident } from '@/client/endpoints/wellbeing';
import { FormError } from '@/client/formError';
import { Field } from '@/ui/Field';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { SelectField } from '@/ui/SelectField';
import { useChange } from '@/ui/useChange';
import { kindOf, pupilOf, readIncident } from './behaviour';

const OUTCOMES = [
  { value: 'ACTION_TAKEN', label: 'Upheld — action to follow' },
  { value: 'RESOLVED', label: 'Resolved, no further action' },
  { value: 'DISMISSED', label: 'Dismissed' },
] as const;

type DecisionSheetProps = { incident: DisciplineIncident; onClose: () => void };

/** Records what the school concluded about an incident. */
export function DecisionSheet({ incident, onClose }: DecisionSheetProps) {
  const [status, setStatus] = useState<(typeof OUTCOMES)[number]['value']>('ACTION_TAKEN');
  const [findings, setFindings] = useState('');
  const decide = useChange(
    async (reason: string) => {
      // Measured without the spaces around it: " bad " counts as 3 and is refused. The error is
      // thrown before the call, so nothing has been sent.
      if (findings.trim().length < 5) throw new FormError('Write the findings — at least a few words.');
      return wellbeing.decideIncident<Partial<DisciplineIncident> | undefined>(
        incident.id,
        { status, findings },
        reason,
      );
    },
    {
      touches: [['wellbeing']],
      // Reads the incident afresh to tell whether this decision already stands. Status and
      // findings must both match; then the incident itself is returned, otherwise false.
      lookUp: async () => {
        const now = await readIncident(incident);
        return now.status === status && now.findings === findings.trim() && now;
      },
      // Only an explicit false asks staff to ring the family. The answer may be undefined, hence
      // the optional access.
      done: decided => [
        'Decision recorded',
        decided?.guardianNotified === false
          ? 'The family could not be told: ring them.'
          : 'The family has been told.',
      ],
      waits: true,
    },
  );
  return (
    <ReasonSheet
      onClose={onClose}
      title={`Decide ${incident.reference}`}
      description={`${pupilOf(incident)} — ${kindOf(incident)}.`}
      confirmLabel="Record the decision"
      onConfirm={decide.send}
    >
      <SelectField label="Outcome" options={OUTCOMES} value={status} onChange={setStatus} />
      <Field
        label="Findings"
        required
        hint="What the school concluded. Not the report — your own account of it."
        multiline
        maxLength={5000}
        value={findings}
        onChangeText={setFindings}
      />
    </ReasonSheet>
  );
}
