/*
 * Shows one payslip from top to bottom: net pay, earnings, deductions, and the school's own
 * pension share. Every amount is read from the payslip and only formatted, so the sheet does no
 * pay arithmetic and needs no query.
 */
import { Card } from '@/ui/Card';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';
import { payslipTitle, type PayItem, type Payslip } from './payroll';

/**
 * Leaving status out makes payslipTitle assume APPROVED; a set paidAt outranks either.
 */
type PayslipSheetProps = {
  payslip: Payslip;
  /** How far its run has got; staff see theirs once it is approved. */
  status?: string;
  onClose: () => void;
};

/** One month's pay of one person: what was earned, what was taken off, and what is left. */
export function PayslipSheet({ payslip, status, onClose }: PayslipSheetProps) {
  const { employeeName, employeeNumber, jobTitle } = payslip;
  // The field may be text, a number, null or absent. "2" becomes 2 and shows a row; null becomes 0
  // and undefined becomes NaN, and neither is above 0, so the row is left out.
  const unpaidDays = Number(payslip.unpaidLeaveDays);
  return (
    <Sheet
      onClose={onClose}
      title={payslipTitle(payslip, status)}
      subtitle={dotted(employeeName, employeeNumber, jobTitle)}
    >
      <Card>
        <Text variant="footnote" tone="secondary">
          Net pay
        </Text>
        <Text variant="largeTitle">{formatBirr(payslip.netPay)}</Text>
      </Card>
      <Section title="Earnings">
        <Row title="Basic pay" value={formatBirr(payslip.basicSalary)} />
        <Items items={payslip.allowances} />
        {unpaidDays > 0 && <Row title="Unpaid leave" value={plural(unpaidDays, 'day')} />}
        <Row title="Gross" value={formatBirr(payslip.grossPay)} />
      </Section>
      <Section title="Deductions">
        <Row title={`Income tax at ${payslip.taxBandRate}%`} value={formatBirr(payslip.incomeTax)} />
        <Row title="Pension — your share" value={formatBirr(payslip.pensionEmployee)} />
        <Items items={payslip.deductions} />
        <Row title="Taken off" value={formatBirr(payslip.deductionTotal)} />
      </Section>
      <Text variant="footnote" tone="secondary">
        {`The school pays ${formatBirr(payslip.pensionEmployer)} into your pension on top of this. It is not taken out of your pay.`}
      </Text>
    </Sheet>
  );
}

/**
 * Serves both allowances and deductions. The code is the React key, so it has to be unique within
 * one list; an empty list adds no rows.
 */
const Items = ({ items }: { items: PayItem[] }) =>
  items.map(({ code, name, amount }) => <Row key={code} title={name} value={formatBirr(amount)} />);
