/*
 * Sheet that records an approved run as paid. It holds the payment method in local state, takes
 * the reason from ReasonSheet, and sends both to hr.markPaid with the run's id.
 */
import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { hr } from '@/client/endpoints/hr';
import { formatBirr } from '@/ui/money';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { standsIn } from '@/ui/schoolLists';
import { SelectField } from '@/ui/SelectField';
import { useChange } from '@/ui/useChange';
import { peopleIn, type PayrollRun } from './payroll';
import { runsQuery } from './queries';

/**
 * The as const keeps each value a literal, so the state below accepts only these three; a method
 * added here widens that type by itself.
 */
const METHODS = [
  { value: 'BANK', label: 'Bank transfer' },
  { value: 'CASH', label: 'Cash' },
  { value: 'CHEQUE', label: 'Cheque' },
] as const;

export function MarkPaidSheet({ run, onClose }: { run: PayrollRun; onClose: () => void }) {
  const [paymentMethod, setMethod] = useState<(typeof METHODS)[number]['value']>('BANK');
  // The lookUp test needs both the same id and the status PAID, so a run still at APPROVED does
  // not count as this change having gone through.
  const pay = useChange((sent: Form<'markPayrollPaid'>) => hr.markPaid(run.id, sent), {
    touches: [['hr']],
    lookUp: standsIn(runsQuery, ({ id, status }) => id === run.id && status === 'PAID'),
    done: 'Marked paid.',
  });
  return (
    <ReasonSheet
      onClose={onClose}
      title={`Mark ${run.label} paid`}
      description={`${formatBirr(run.netTotal)} to ${peopleIn(run)}. Say how it went out; the payslips become visible to staff.`}
      confirmLabel="Mark it paid"
      onConfirm={reason => pay.send({ paymentMethod, reason })}
    >
      <SelectField label="How it was paid" options={METHODS} value={paymentMethod} onChange={setMethod} />
    </ReasonSheet>
  );
}
