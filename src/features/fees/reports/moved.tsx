/*
 * Draws two reports on money that has moved: payments, split by method and by status, and refunds.
 * Nothing is added up here; counts, totals and rates come ready from the report and are only
 * formatted. The refunds take their colours from `REFUND_TONE`, as the refunds screen does, so a
 * status looks the same in both places.
 */
import { REFUND_TONE } from '@/features/fees/refunds/refund';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatBirr, formatBirrCompact } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { humanise } from '@/ui/words';

/** Amounts are decimal texts of Birr. */
interface Sum {
  count: number;
  total: string;
}

export interface TransactionReport extends Sum {
  /** In percent. */
  successRate: number;
  averageAmount: string;
  byMethod: (Sum & { method: string })[];
  byStatus: (Sum & { status: string })[];
}

export interface RefundReport {
  paid: Sum;
  requested: Sum;
  approved: { count: number };
  items: {
    id: string;
    /** The pupil’s name. */
    student: string;
    refundNumber: string;
    createdAt: string;
    reason: string;
    amount: string;
    /**
     * Any text is possible: a status that `REFUND_TONE` does not list gives a pill with an
     * undefined tone.
     */
    status: string;
  }[];
}

/**
 * Serves both lists of `MoneyIn`, which differ only in what they are grouped by; the caller passes
 * the method or the status as `name`.
 */
const SumRow = ({ name, count, total }: Sum & { name: string }) => (
  <Row title={humanise(name)} detail={`${count} payments`} value={formatBirr(total)} />
);

/**
 * The method or status is taken out of each entry to be both key and name, and the rest, a plain
 * `Sum`, is handed on as it is. React needs the keys to differ, so a method or status may come
 * only once in its list.
 */
export const MoneyIn = ({
  count,
  successRate,
  total,
  averageAmount,
  byMethod,
  byStatus,
}: TransactionReport) => (
  <>
    <StatRow>
      <Stat icon="list" label="Payments" value={count} detail={`${successRate}% completed`} />
      <Stat
        icon="money"
        hue="green"
        label="Total"
        value={formatBirrCompact(total)}
        detail={`avg ${formatBirr(averageAmount)}`}
      />
    </StatRow>
    <Section title="By method">
      {byMethod.map(({ method, ...sum }) => (
        <SumRow key={method} name={method} {...sum} />
      ))}
    </Section>
    <Section title="By status">
      {byStatus.map(({ status, ...sum }) => (
        <SumRow key={status} name={status} {...sum} />
      ))}
    </Section>
  </>
);

/**
 * The amount under 'Waiting' is that of the requested refunds alone; of the approved ones the
 * report gives just a count, which stands in the detail. The tiles show compact amounts, the rows
 * below full ones.
 */
export const Refunds = ({ paid, requested, approved, items }: RefundReport) => (
  <>
    <StatRow>
      <Stat
        icon="refund"
        hue="green"
        label="Paid back"
        value={formatBirrCompact(paid.total)}
        detail={`${paid.count} refunds`}
      />
      <Stat
        icon="hourglass"
        hue="orange"
        label="Waiting"
        value={formatBirrCompact(requested.total)}
        detail={`${requested.count} asked · ${approved.count} approved`}
      />
    </StatRow>
    <Section title="Every refund">
      <LongList items={items}>
        {({ student, refundNumber, createdAt, reason, amount, status }) => (
          <Row
            sentences
            title={student}
            detail={`${refundNumber} · ${formatDate(createdAt)} · ${reason}`}
            value={formatBirr(amount)}
            note={<Pill label={humanise(status)} tone={REFUND_TONE[status]} />}
          />
        )}
      </LongList>
    </Section>
  </>
);
