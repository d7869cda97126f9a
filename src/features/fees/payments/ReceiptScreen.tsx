/*
 * Reads one payment's receipt and shows it, with a button to print it. The query's data decides
 * between two screens: without a receipt there is a spinner or an explanation with a retry, and
 * with one there is the full record. The wording comes from describeReceipt, which the printed
 * page uses as well, so the two agree.
 */
import { useQuery } from '@tanstack/react-query';
import { finance } from '@/client/endpoints/finance';
import { errorText } from '@/client/errorText';
import { printPage } from '@/device/paper';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { formatBirr } from '@/ui/money';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { printedReceipt } from './printedReceipt';
import { describeReceipt, VALIDITY, type Receipt } from './receipt';

/** The official receipt of a payment, as it was issued. */
export function ReceiptScreen({ paymentId }: { paymentId: string }) {
  const { t } = useI18n();
  // The payment's id is in the key, so one payment's receipt is never shown for another.
  const reading = useQuery({
    queryKey: ['finance', 'receipt', paymentId],
    queryFn: () => finance.receipt<Receipt>(paymentId),
    // A payment without a receipt is an answer, too.
    retry: false,
  });
  const receipt = reading.data;
  // Tested on the data and not on the error: a receipt that was read once stays on screen when a
  // later refetch fails. Pressing retry sets isFetching again, which brings the spinner back in
  // place of the explanation.
  if (!receipt) {
    return (
      <Screen title="">
        {reading.isFetching ? (
          <StateView loading />
        ) : (
          <StateView
            icon="receipt"
            title="No receipt for this payment"
            detail={`${errorText(reading.error, t)} A receipt is issued when a payment is verified.`}
            action={{ label: t('common.retry'), onPress: () => void reading.refetch() }}
          />
        )}
      </Screen>
    );
  }

  const { receiptNumber, issuedAt, amount, currency } = receipt;
  // A missing schoolName is taken as the sign of an older receipt and brings up the banner. The
  // invoices are an empty array when there are none, so their section is left out.
  const { heading, schoolName, facts, invoices } = describeReceipt(receipt);
  return (
    <Screen title={receiptNumber} shows={[reading]}>
      <Card>
        <Text variant="headline">{heading}</Text>
        <Text variant="footnote" tone="secondary">
          {`Receipt ${receiptNumber} · issued ${formatDate(issuedAt)}`}
        </Text>
        <Text variant="largeTitle">{formatBirr(amount, currency)}</Text>
      </Card>
      <FactGrid>
        {facts.map(([label, value]) => (
          <Fact key={label} label={label} value={value} />
        ))}
      </FactGrid>
      {!schoolName && (
        <Banner
          title="Issued before the full record was kept"
          detail="It carries the amount, the student and the method, not the itemised lines."
        />
      )}
      {invoices.length > 0 && (
        <Section title="Applied to">
          {invoices.map(({ number, what, applied }, index) => (
            <Row key={index} title={number || '—'} detail={what} value={applied} />
          ))}
        </Section>
      )}
      <Button
        icon="print"
        label="Print the receipt"
        onPress={() => void printPage(printedReceipt(receipt)).catch(() => {})}
      />
      <Text variant="footnote" tone="secondary">
        {VALIDITY}
      </Text>
    </Screen>
  );
}
