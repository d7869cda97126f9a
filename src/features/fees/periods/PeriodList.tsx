/*
 * Shows a pupil's fee periods, those still to be settled first, and folds the paid ones away when
 * there are many. Which periods are ticked is the caller's to keep: this list asks isTicked and
 * reports taps through onToggle. Its own state is just whether the paid ones are unfolded.
 */
import { useState } from 'react';
import { utcDate } from '@/device/clock';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { money } from '@/ui/money';
import { useToday } from '@/ui/now';
import { Pill, type PillProps } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { inOnePiece } from '@/ui/words';
import type { FeePeriod } from './period';
import { TickRow } from './TickRow';

type PeriodListProps = {
  /** All of the pupil's, whatever their status. */
  periods: readonly FeePeriod[];
  /**
   * Left out, no period counts as ticked.
   */
  isTicked?: (period: FeePeriod) => boolean;
  /** Without it the list is only to be read. */
  onToggle?: (period: FeePeriod) => void;
  title?: string;
  footer?: string;
};

/** More paid periods than this are put away behind a row. */
const FEW = 2;

/** A pupil's fee periods as the office sees them. */
export function PeriodList({ periods, isTicked, onToggle, title = 'Periods', footer }: PeriodListProps) {
  const today = useToday(utcDate);
  const [showsPaid, setShowsPaid] = useState(false);
  const open = periods.filter(({ status }) => status !== 'PAID');
  const paid = periods.filter(({ status }) => status === 'PAID');
  // Three paid periods and one open one are folded. Two paid ones are not, nor are ten if nothing
  // is open, since the list would then be empty.
  const canHide = paid.length > FEW && open.length > 0;
  const shown = canHide && !showsPaid ? open : [...open, ...paid];
  return (
    <Section title={title} footer={footer}>
      {!periods.length && <Row title="Nothing billed yet" />}
      <LongList items={shown}>
        {period => {
          const { label, status, amount, remaining } = period;
          // A paid period shows its full amount, any other what remains of it.
          const row = {
            sentences: true,
            title: label,
            detail: `${kindOf(period)}due ${inOnePiece(formatDate(period.dueDate))}`,
            value: money(status === 'PAID' ? amount : remaining),
          };
          // Just the unpaid periods can be ticked. One that is being checked stays a plain row, so
          // it can't be chosen a second time from here.
          return status === 'UNPAID' && onToggle ? (
            <TickRow {...row} isTicked={!!isTicked?.(period)} onPress={() => onToggle(period)} />
          ) : (
            <Row {...row} note={<Pill {...standingOf(period, today)} />} />
          );
        }}
      </LongList>
      {canHide && (
        <Row
          icon="list"
          hue="slate"
          title={showsPaid ? 'Hide the paid periods' : `Show ${paid.length} paid periods`}
          onPress={() => setShowsPaid(!showsPaid)}
        />
      )}
    </Section>
  );
}

/**
 * A charge goes before a term: a period that has both is called an extra payment.
 */
const kindOf = ({ charge, term }: FeePeriod) => (charge ? 'Extra payment · ' : term ? `${term} · ` : '');

function standingOf({ status, dueDate }: FeePeriod, today: string): PillProps {
  if (status === 'PAID') return { label: 'Paid', tone: 'positive' };
  if (status === 'PENDING') return { label: 'Being checked', tone: 'caution' };
  // Compared as texts, which works because the year comes first. A period due today is not yet
  // less than today, so it is still "Owed" and turns "Overdue" tomorrow.
  return dueDate < today ? { label: 'Overdue', tone: 'critical' } : { label: 'Owed' };
}
