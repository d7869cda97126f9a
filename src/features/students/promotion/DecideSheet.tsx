/*
 * Collects one override for one pupil: another outcome and a written reason. Both stay in local
 * state until the button is pressed, then go to onDecide as a single object, followed by onClose.
 * The sheet sends nothing itself; its caller keeps the override.
 */
import { useState } from 'react';
import type { PromotionOutcome } from '@/domain/academic';
import type { PromotionOverride, PromotionVerdict } from '@/domain/promotion';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { OUTCOME_OPTIONS } from './outcomes';
import { isReason, LONGEST_REASON, reasonProblem } from './reason';

type DecideSheetProps = {
  verdict: PromotionVerdict;
  onDecide: (override: PromotionOverride) => void;
  onClose: () => void;
};

/** The school decides about one pupil otherwise than its rule. */
export function DecideSheet({ verdict, onDecide, onClose }: DecideSheetProps) {
  const { enrollmentId, studentName } = verdict;
  // Starts on an outcome that differs from the verdict's: RETAINED opens on PROMOTED, while
  // PROMOTED or GRADUATED opens on RETAINED. The verdict is read for this on the first render
  // only.
  const [outcome, setOutcome] = useState<PromotionOutcome>(
    verdict.outcome === 'RETAINED' ? 'PROMOTED' : 'RETAINED',
  );
  const [reason, setReason] = useState('');
  return (
    <Sheet
      onClose={onClose}
      title={`Decide differently for ${studentName}`}
      subtitle="What the policy said is kept alongside your reason, and both are recorded against the pupil."
      footer={
        <Button
          label="Record this decision"
          disabled={!isReason(reason)}
          onPress={() => {
            // Trimmed because isReason counts the trimmed text: ten spaces do not enable the
            // button, and outer spaces are not handed on.
            onDecide({ enrollmentId, outcome, reason: reason.trim() });
            onClose();
          }}
        />
      }
    >
      <Segmented options={OUTCOME_OPTIONS} value={outcome} onChange={setOutcome} />
      <Field
        required
        label="Why"
        hint="At least a sentence. An override with no justification looks like a mis-click six months later."
        multiline
        maxLength={LONGEST_REASON}
        value={reason}
        problem={reasonProblem(reason)}
        onChangeText={setReason}
      />
    </Sheet>
  );
}
