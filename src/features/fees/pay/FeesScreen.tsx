/*
 * Shows a family the fees of one child: the totals, each period with its state, and the payments
 * made so far. Two queries feed it. The periods decide whether the body appears at all, while the
 * payments fill only their own section and have their own loading and error rows there. Two tables
 * turn a status into a label and a tone, and both lookups allow for a status that they do not
 * know.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { errorText } from '@/client/errorText';
import { finance } from '@/client/endpoints/app';
import type { FeePeriod } from '@/features/fees/periods/period';
import { periodsQuery } from '@/features/fees/periods/usePeriodPayment';
import { Pending } from '@/features/portal/Pending';
import { Siblings } from '@/features/portal/Siblings';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { shortDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { isZero, money } from '@/ui/money';
import { MoneyRow } from '@/ui/MoneyRow';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { dotted, inOnePiece, listed } from '@/ui/words';

/**
 * Only the fields that this screen reads or needs of a payment. Its currency, periods and receipt
 * can be null, and the row must cope with each of them lacking.
 */
interface FamilyPayment {
  id: string;
  amount: string;
  currency?: string | null;
  paidOn: string;
  periods?: string[] | null;
  receipt: { receiptNumber: string } | null;
  status: string;
  /** The school's word on a payment that it rejected. */
  decisionNote: string | null;
}

/** What a child's schooling costs: still to pay, being checked, and paid. */
export function FeesScreen({ studentId }: { studentId: string }) {
  const { t } = useI18n();
  // The payment form reads the same query, so both screens share one cached answer for a child.
  const fees = useQuery(periodsQuery(studentId));
  // The key starts with 'finance', the same first part that the payment form names as touched, and
  // ends with the child, so that siblings do not share a list.
  const payments = useQuery({
    queryKey: ['finance', 'payments', studentId],
    queryFn: () => finance.payments<{ items: FamilyPayment[] }>(studentId),
  });
  // The button to pay needs at least one UNPAID period; with all of them paid or pending it is
  // absent. In the payments section data is tested before the error, so a list that was loaded
  // once stays in view when a later refresh fails.
  return (
    <Screen title={t('family.feesTitle')} shows={[fees, payments]}>
      <Siblings studentId={studentId} param="student" />
      <Pending query={fees}>
        {({ totals, periods }) => (
          <>
            <StatRow>
              <Stat
                icon="money"
                label={t('family.toPay')}
                value={isZero(totals.unpaid) ? t('home.nothingOwed') : money(totals.unpaid)}
                tone={isZero(totals.unpaid) ? 'positive' : 'caution'}
              />
              <Stat
                icon="check"
                label={t('family.checking')}
                value={money(totals.pending)}
                tone={isZero(totals.pending) ? 'neutral' : 'accent'}
              />
            </StatRow>
            {periods.some(({ status }) => status === 'UNPAID') && (
              <Button
                label={t('pay.pay')}
                onPress={() => router.push({ pathname: '/fees/pay', params: { student: studentId } })}
              />
            )}
            <Section title={t('family.periods')}>
              {periods.length === 0 && <Row title={t('family.noFees')} />}
              <LongList items={periods}>{period => <PeriodRow period={period} />}</LongList>
            </Section>
            <Section title={t('family.payments')}>
              {payments.data ? (
                <Payments payments={payments.data.items} />
              ) : payments.error ? (
                <Row title={errorText(payments.error, t)} />
              ) : (
                <StateView loading />
              )}
            </Section>
          </>
        )}
      </Pending>
    </Screen>
  );
}

/**
 * The keys are the statuses of a period as the server sends them; the labels are translation keys,
 * not words.
 */
const PERIODS = {
  PAID: { label: 'family.paid', tone: 'positive' },
  PENDING: { label: 'family.waiting', tone: 'accent' },
  UNPAID: { label: 'family.owed', tone: 'caution' },
} as const;

function PeriodRow({ period }: { period: FeePeriod }) {
  const { t, locale } = useI18n();
  const { label, status, academicYear, dueDate, amount, remaining } = period;
  // The cast only quiets the type checker. A status outside the table gives undefined, and the row
  // is then drawn without a pill.
  const look = PERIODS[status as keyof typeof PERIODS];
  // An unpaid period shows what is left of it, any other its full amount. Of 1000 with 400
  // remaining, the row says 400 while it is UNPAID and 1000 once it is PENDING or PAID.
  return (
    <Row
      title={label}
      detail={dotted(academicYear.label, inOnePiece(shortDate(dueDate, locale)))}
      value={money(status === 'UNPAID' ? remaining : amount)}
      accessory={look && <Pill label={t(look.label)} tone={look.tone} />}
    />
  );
}

/**
 * The statuses that end the school's check of a payment. Anything else counts as still waiting.
 */
const OUTCOMES = {
  COMPLETED: { label: 'pay.approved', tone: 'positive' },
  REJECTED: { label: 'pay.rejected', tone: 'critical' },
  REFUNDED: { label: 'payment.refunded', tone: 'neutral' },
} as const;

function Payments({ payments }: { payments: FamilyPayment[] }) {
  const { t, locale } = useI18n();
  if (!payments.length) return <Row title={t('family.noPayments')} />;
  return (
    <LongList items={payments}>
      {({ amount, currency, paidOn, periods, receipt, status, decisionNote }) => {
        // The fallback covers every status outside the table, so a payment always has a pill,
        // unlike a period.
        const { label, tone } = OUTCOMES[status as keyof typeof OUTCOMES] ?? {
          label: 'pay.waiting',
          tone: 'caution',
        };
        // A part that does not apply is null, undefined or false here. The school's note is let
        // through only for a rejected payment, even if another one carries a note.
        const detail = [
          shortDate(paidOn, locale),
          periods && listed(periods),
          receipt && t('family.receipt', { number: receipt.receiptNumber }),
          status === 'REJECTED' && decisionNote,
        ];
        return (
          <MoneyRow
            icon="money"
            title={money(amount, currency ?? undefined)}
            detail={dotted(...detail)}
            accessory={<Pill label={t(label)} tone={tone} />}
          />
        );
      }}
    </LongList>
  );
}
