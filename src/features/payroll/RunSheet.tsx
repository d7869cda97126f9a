/*
 * Fetches one run with its payslips and shows the totals above a list of people, each opening
 * their own payslip. RunSheet does the fetching, while RunTotals and PayslipList work only from
 * their props and can be used without it. The run's status goes down through the list to
 * PayslipSheet, where it shapes the title.
 */
import { useQuery } from '@tanstack/react-query';
import { hr } from '@/client/endpoints/hr';
import { Card } from '@/ui/Card';
import { Fact, FactGrid } from '@/ui/Fact';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { PersonRow } from '@/ui/PersonRow';
import { Reading } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { dotted, inOnePiece } from '@/ui/words';
import { PAYROLL, type PayrollRun, type PayrollTotals, type Payslip } from './payroll';
import { PayslipSheet } from './PayslipSheet';

/** What one month came to, and everybody's payslip. */
export function RunSheet({ runId, onClose }: { runId: string; onClose: () => void }) {
  // The runId is part of the key, so each run is cached on its own and opening another never shows
  // the figures of the one before.
  const run = useQuery({
    queryKey: [...PAYROLL, 'run', runId],
    queryFn: () => hr.run<PayrollRun & { payslips: Payslip[] }>(runId),
  });
  // The label is known only once the run has loaded; until then the title is plain "Payslips".
  return (
    <Sheet onClose={onClose} title={run.data?.label ?? 'Payslips'}>
      <Reading of={run} loading={<StateView loading />}>
        {found => (
          <>
            <RunTotals totals={found} />
            <PayslipList payslips={found.payslips} status={found.status} />
          </>
        )}
      </Reading>
    </Sheet>
  );
}

/**
 * Asks for PayrollTotals and not a PayrollRun, so figures without an id or status can be shown
 * too. The pension fact puts the staff's share before the plus sign and the school's after it.
 */
export const RunTotals = ({ totals }: { totals: PayrollTotals }) => (
  <Card>
    <FactGrid>
      <Fact label="Staff" value={totals.staffCount} />
      <Fact label="Net" value={formatBirr(totals.netTotal)} />
      <Fact label="Gross" value={formatBirr(totals.grossTotal)} />
      <Fact label="Income tax" value={formatBirr(totals.taxTotal)} />
      <Fact
        wide
        label="Pension"
        value={`${formatBirr(totals.pensionEmployeeTotal)} + ${formatBirr(totals.pensionEmployerTotal)} school`}
      />
    </FactGrid>
  </Card>
);

type PayslipListProps = {
  payslips: Payslip[];
  /** How far their run has got. */
  status: string;
};

/**
 * Rows are keyed by employeeNumber because a payslip's id is optional and missing on a trial. This
 * relies on a person appearing once per run.
 */
export function PayslipList({ payslips, status }: PayslipListProps) {
  // Has to stay above the early return: React needs the same hooks in the same order on each
  // render, and the list may go from empty to filled.
  const reading = useSheet<Payslip>();
  if (!payslips.length) return <Text tone="secondary">No payslips on this run.</Text>;
  return (
    <>
      <Section title="Payslips">
        <LongList items={payslips} keyOf={({ employeeNumber }) => employeeNumber}>
          {payslip => (
            <PersonRow
              name={payslip.employeeName}
              detail={dotted(
                payslip.employeeNumber,
                payslip.jobTitle,
                inOnePiece(`gross ${formatBirr(payslip.grossPay)}`),
                inOnePiece(`tax ${formatBirr(payslip.incomeTax)}`),
              )}
              value={formatBirr(payslip.netPay)}
              onPress={() => reading.open(payslip)}
            />
          )}
        </LongList>
      </Section>
      {reading.show((payslip, close) => (
        <PayslipSheet payslip={payslip} status={status} onClose={close} />
      ))}
    </>
  );
}
