/*
 * Shows whether the amount and the reference read from a payment slip fit what was typed, one row
 * for each value found. It draws nothing without a slip, while the reading loads or when the
 * request fails, and an unreadable slip gets a single row with the reason.
 */
import { useQuery } from '@tanstack/react-query';
import { insight } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { money } from '@/ui/money';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';

interface SlipReading {
  readable: boolean;
  /** Why it could not be read. */
  why?: string;
  reading: { amount?: number | null; reference?: string | null };
  /** Only an explicit false is a mismatch. */
  amountMatches?: boolean | null;
  referenceMatches?: boolean | null;
}

/** What the school has read from the slip of a payment, beside what the family typed. */
export function SlipCheck({ paymentId, hasSlip }: { paymentId: string; hasSlip: boolean }) {
  const { t } = useI18n();
  // A reading counts as fresh for 600,000 ms, which is ten minutes. A failed request is not
  // retried.
  const { data } = useQuery({
    queryKey: ['insight', 'slip', paymentId],
    queryFn: () => insight.receiptReading<SlipReading>(paymentId),
    enabled: hasSlip,
    staleTime: 600_000,
    retry: false,
  });
  if (!hasSlip || !data) return null;
  if (!data.readable) {
    return (
      <Section title={t('insight.slipCheck')}>
        <Row icon="receipt" title={t('insight.slipUnread')} detail={data.why} />
      </Section>
    );
  }
  const { amount, reference } = data.reading;
  // Null and undefined pass as a fit, so only an explicit false turns a row orange.
  const amountFits = data.amountMatches !== false;
  const referenceFits = data.referenceMatches !== false;
  // An amount of 0 still gets its row, because the test is on the type. A missing or empty
  // reference becomes false and is filtered out.
  const lines = [
    typeof amount === 'number' && {
      fits: amountFits,
      text: t(amountFits ? 'insight.slipAmountOk' : 'insight.slipAmountOff', { amount: money(amount) }),
    },
    !!reference && {
      fits: referenceFits,
      text: t(referenceFits ? 'insight.slipRefOk' : 'insight.slipRefOff', { reference }),
    },
  ].filter(line => line !== false);
  // A readable slip with neither value would otherwise leave a title over an empty section.
  if (!lines.length) return null;
  return (
    <Section title={t('insight.slipCheck')}>
      {lines.map(({ fits, text }) => (
        <Row
          key={text}
          sentences
          icon={fits ? 'check' : 'warning'}
          hue={fits ? 'green' : 'orange'}
          title={text}
        />
      ))}
    </Section>
  );
}
