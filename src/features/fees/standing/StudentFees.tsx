/*
 * Shows one pupil's fee periods in a sheet and can give way to the payment form. The pupil's
 * details and standing come from the row that was passed in, while the periods are read by a query
 * of their own.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { RecordPayment } from '@/features/fees/invoices/RecordPayment';
import { PeriodList } from '@/features/fees/periods/PeriodList';
import { periodsQuery } from '@/features/fees/periods/usePeriodPayment';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Reading } from '@/ui/Reading';
import { Sheet } from '@/ui/Sheet';
import { classOf, type StandingRow } from './standing';

/** One pupil’s fee periods, from which the office can take money for them. */
export function StudentFees({ row, onClose }: { row: StandingRow; onClose: () => void }) {
  const { student, standing, familyAccounts } = row;
  // Recording a payment is offered only with full finance:create access and only for a pupil whose
  // row says UNPAID.
  const can = useCan();
  const [isPaying, setPaying] = useState(false);
  const periods = useQuery(periodsQuery(student.id));
  // Replaces this sheet instead of stacking on it, and shares its onClose, so closing the form
  // ends the whole visit. It has to stay below the hooks, which React needs in the same order on
  // every render.
  if (isPaying) {
    return <RecordPayment studentId={student.id} studentName={student.fullName} onClose={onClose} />;
  }
  return (
    <Sheet
      onClose={onClose}
      title={student.fullName}
      subtitle={`${student.studentNumber} · ${classOf(row)}`}
      footer={
        can('finance:create', 'FULL') &&
        standing === 'UNPAID' && <Button label="Record a payment" onPress={() => setPaying(true)} />
      }
    >
      {!familyAccounts && (
        <Banner
          tone="caution"
          title="No parent has a login"
          detail="A reminder cannot reach this family. Telephone them."
        />
      )}
      <Reading of={periods} loading={3} inForm>
        {data => <PeriodList periods={data.periods} />}
      </Reading>
    </Sheet>
  );
}
