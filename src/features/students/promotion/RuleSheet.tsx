/*
 * Edits the promotion rule of the whole school and saves it with a reason. The policy is turned
 * into texts by typedRule, edited field by field, and turned back by readRule only when it is
 * saved. Closing without saving drops the edits, since they live in this sheet alone.
 */
import { useState } from 'react';
import { students } from '@/client/endpoints/students';
import type { PromotionPolicy } from '@/domain/promotion';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { isReason, LONGEST_REASON, reasonProblem } from './reason';
import { CRITERIA, readRule, typedRule } from './rule';

/** What the school asks of those who go up. */
export function RuleSheet({ policy, onClose }: { policy: PromotionPolicy; onClose: () => void }) {
  // The function form converts the policy on the first render only, so a later policy prop does
  // not overwrite what has been typed. Edits build on the latest state, and each keeps the other
  // entries.
  const [rule, setRule] = useState(() => typedRule(policy));
  const [why, setWhy] = useState('');
  // The key under touches is the beginning of the one that PromoteSheet gives its preview, whose
  // verdicts depend on this rule. The sheet closes through onDone, after a successful save.
  const save = useChange(() => students.setPromotionPolicy(readRule(rule), why.trim()), {
    writes: (now: PromotionPolicy) => now,
    touches: [['students', 'promotion-preview']],
    done: ['Rule saved', 'The list has been worked out again.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  // Of the criteria only the average is required; the others may be empty and are then not
  // checked. A reason that is too short is passed as empty text, so it counts the same as one not
  // yet written. The save button stays disabled while this list has entries.
  const missing = missingOf({
    'Average, at least (%)': rule.minimumAveragePercent,
    'Why you are changing it': isReason(why) ? why : '',
  });
  return (
    <Sheet
      onClose={onClose}
      title="The rule this school promotes on"
      footer={
        <>
          <StillMissing fields={missing} />
          <ButtonPair>
            <Button variant="outline" label="Back" onPress={onClose} />
            <Button label="Save the rule" disabled={missing.length > 0} busy={save.busy} onPress={save.run} />
          </ButtonPair>
        </>
      }
    >
      <Banner
        tone="caution"
        title="This changes how every year group is promoted"
        detail="Not only the one you are looking at."
      />
      {CRITERIA.map(({ name, label, hint }) => (
        <Field
          key={name}
          required={name === 'minimumAveragePercent'}
          label={label}
          hint={hint}
          figure="decimal"
          value={rule[name]}
          onChangeText={text => setRule(now => ({ ...now, [name]: text }))}
        />
      ))}
      <SwitchField
        title="Results must be published first"
        value={rule.requirePublishedResults}
        onChange={requirePublishedResults => setRule(now => ({ ...now, requirePublishedResults }))}
      />
      <Field
        required
        label="Why you are changing it"
        hint="At least ten characters. Recorded against the school's settings."
        multiline
        maxLength={LONGEST_REASON}
        value={why}
        problem={reasonProblem(why)}
        onChangeText={setWhy}
      />
    </Sheet>
  );
}
