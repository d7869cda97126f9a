/*
 * Lists the signed-in person's payslips, one row each, and opens the pressed one in PayslipSheet.
 * The rows and the sheet share one query result: the pressed payslip is handed over whole, so
 * opening it sends no second request.
 */
import { useQuery } from '@tanstack/react-query';
import { hr } from '@/client/endpoints/hr';
import { formatDate } from '@/ui/dates';
import { formatBirr } from '@/ui/money';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { inOnePiece } from '@/ui/words';
import { PAYROLL, type Payslip } from './payroll';
import { PayslipSheet } from './PayslipSheet';

/** The signed-in person's own pay. */
export function MyPayslipsScreen() {
  // The key starts with the PAYROLL prefix, which itself starts with 'hr', the root that the
  // payroll changes name in touches.
  const payslips = useQuery({
    queryKey: [...PAYROLL, 'my-payslips'],
    queryFn: () => hr.myPayslips<{ items: Payslip[] }>(),
  });
  const reading = useSheet<Payslip>();
  // Whether paidAt is set decides both hue and title: a payslip with a null paidAt is sky and
  // reads "Approved, not yet paid". Rows keep the order in which the items arrive, as nothing here
  // sorts them. PayslipSheet gets no status, so its title falls back to the approved wording until
  // paidAt is set.
  return (
    <>
      <Screen title="My payslips" shows={[payslips]}>
        <Reading
          of={payslips}
          empty={{
            icon: 'receipt',
            title: 'Nothing yet',
            detail:
              'A payslip appears here once its month has been approved, not while the run is still being checked.',
          }}
        >
          {({ items }) => (
            <Section title="Payslips" footer="Newest first.">
              {items.map(payslip => (
                <Row
                  key={payslip.id}
                  icon="receipt"
                  hue={payslip.paidAt ? 'green' : 'sky'}
                  title={payslip.paidAt ? `Paid ${formatDate(payslip.paidAt)}` : 'Approved, not yet paid'}
                  sentences
                  detail={[
                    `Gross ${inOnePiece(formatBirr(payslip.grossPay))}`,
                    `tax ${inOnePiece(formatBirr(payslip.incomeTax))}`,
                    `pension ${inOnePiece(formatBirr(payslip.pensionEmployee))}`,
                  ].join(' · ')}
                  note={<Text>{inOnePiece(formatBirr(payslip.netPay))}</Text>}
                  onPress={() => reading.open(payslip)}
                />
              ))}
            </Section>
          )}
        </Reading>
      </Screen>
      {reading.show((payslip, close) => (
        <PayslipSheet payslip={payslip} onClose={close} />
      ))}
    </>
  );
}
