/*
 * Asks for a note on one refund and sends the decision together with it. The decision picks the
 * words of the sheet and the resulting state from `STEPS`; only paying back also asks for a method
 * and a reference. The method belongs to the caller and so outlasts this sheet, while the
 * reference is kept here and starts empty whenever the component is mounted.
 */
import { useState } from 'react';
import { finance } from '@/client/endpoints/finance';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { formatBirr } from '@/ui/money';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { standsIn } from '@/ui/schoolLists';
import { SelectField } from '@/ui/SelectField';
import { useChange } from '@/ui/useChange';
import { refundsQuery, type Refund } from './refund';

export type Decision = 'APPROVE' | 'REJECT' | 'MARK_PAID';

/**
 * `as const` keeps these as literal types, so `RefundMethod` follows from the list, and the
 * choices offered cannot drift from the type.
 */
const METHODS = ['CASH', 'BANK_TRANSFER', 'CHEQUE', 'MOBILE_MONEY'] as const;
export type RefundMethod = (typeof METHODS)[number];

/**
 * `leadsTo` must be a refund status as the list knows it, since it becomes the filter of the query
 * that `lookUp` works with.
 */
const STEPS = {
  APPROVE: {
    title: 'Approve this refund',
    confirmLabel: 'Approve',
    done: 'Refund approved',
    leadsTo: 'APPROVED',
  },
  REJECT: {
    title: 'Reject this refund',
    confirmLabel: 'Reject',
    done: 'Refund rejected',
    leadsTo: 'REJECTED',
  },
  MARK_PAID: {
    title: 'Mark as paid back',
    confirmLabel: 'Mark paid',
    done: 'Marked as paid back',
    leadsTo: 'PAID',
  },
};

type DecideRefundProps = {
  refund: Refund;
  decision: Decision;
  /** The last way of paying back is offered first the next time. */
  method: RefundMethod;
  onMethod: (method: RefundMethod) => void;
  onClose: () => void;
};

/** Approves or rejects a refund, or notes that the money has gone back. */
export function DecideRefund({ refund, decision, method, onMethod, onClose }: DecideRefundProps) {
  const [reference, setReference] = useState('');
  const isPaying = decision === 'MARK_PAID';
  const { title, confirmLabel, done, leadsTo } = STEPS[decision];
  // `lookUp` gets the list of the state that the decision leads to, not the one before it: for
  // REJECT that is the refunds with REJECTED, searched by id. Finding the refund in the earlier
  // list would say nothing about the decision.
  const decide = useChange(
    (sent: { note: string; method?: RefundMethod; reference?: string }) =>
      finance.decideRefund(refund.id, decision, sent.note, sent),
    {
      touches: [['finance']],
      done,
      lookUp: standsIn(refundsQuery(leadsTo), ({ id }) => id === refund.id),
    },
  );
  // Spreading `false` adds nothing, so approving and rejecting send the note alone. A reference of
  // mere spaces is trimmed to nothing and goes as undefined.
  return (
    <ReasonSheet
      onClose={onClose}
      title={title}
      description={`${formatBirr(refund.amount)} to ${refund.student.name}. ${
        isPaying
          ? 'Only once the money has actually left the school.'
          : 'The reason is kept with the decision.'
      }`}
      placeholder={
        isPaying ? 'Transferred to the father’s CBE account.' : 'Child withdrew before the term began.'
      }
      confirmLabel={confirmLabel}
      destructive={decision === 'REJECT'}
      onConfirm={note =>
        decide.send({ note, ...(isPaying && { method, reference: reference.trim() || undefined }) })
      }
    >
      {isPaying && (
        <>
          <SelectField
            label="How it was paid back"
            value={method}
            options={choicesOf(METHODS)}
            onChange={onMethod}
          />
          <Field
            label="Reference (optional)"
            autoCapitalize="characters"
            value={reference}
            onChangeText={setReference}
          />
        </>
      )}
    </ReasonSheet>
  );
}
