/*
 * Draws two reports: what was collected of what was billed, for the school and by year group, and
 * what is still owed, by age and by invoice. Amounts and rates arrive worked out and are only
 * formatted here. The tiles show compact amounts, while the rows and the total owed show them in
 * full. The list of invoices is cut short, but its heading counts all that came.
 */
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatBirr, formatBirrCompact } from '@/ui/money';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { humanise, inOnePiece, onlyTheFirst } from '@/ui/words';

/** Amounts are decimal texts of Birr, rates are in percent. */
export interface CollectionReport {
  totals: {
    billed: string;
    students: number;
    /** Without what has gone back. */
    netCollected: string;
    collectionRate: number;
    outstanding: string;
    refunded: string;
  };
  items: {
    gradeLevelId: string;
    gradeLevel: string;
    students: number;
    collected: string;
    billed: string;
    outstanding: string;
    collectionRate: number;
  }[];
}

export interface OutstandingReport {
  total: string;
  /** By how long it has been owed. */
  aging: Record<string, string>;
  items: {
    invoiceId: string;
    student: { name: string };
    invoiceNumber: string;
    gradeLevel?: string | null;
    dueDate: string;
    bucket: string;
    balance: string;
  }[];
}

/**
 * For amounts that stand within a longer detail text, as in the rows by year group. An amount that
 * stands alone as a value is formatted without it.
 */
const whole = (amount: string) => inOnePiece(formatBirr(amount));

/**
 * The percentages are printed as they came and not worked out from the amounts beside them, so a
 * change to one does not carry over to the other. Rows are keyed by `gradeLevelId`, so two groups
 * of the same name would still be told apart.
 */
export const Collected = ({ totals, items }: CollectionReport) => (
  <>
    <Section plain>
      <StatRow>
        <Stat
          icon="receipt"
          label="Billed"
          value={formatBirrCompact(totals.billed)}
          detail={`${totals.students} students`}
        />
        <Stat
          icon="check"
          hue="green"
          label="Kept"
          value={formatBirrCompact(totals.netCollected)}
          detail={`${totals.collectionRate}% collected`}
        />
      </StatRow>
      <StatRow>
        <Stat icon="money" hue="orange" label="Owed" value={formatBirrCompact(totals.outstanding)} />
        <Stat icon="refund" hue="amber" label="Refunded" value={formatBirrCompact(totals.refunded)} />
      </StatRow>
    </Section>
    <Section title="By year group">
      {items.map(({ gradeLevelId, gradeLevel, students, collected, billed, outstanding, collectionRate }) => (
        <Row
          key={gradeLevelId}
          sentences
          title={gradeLevel}
          detail={`${students} students · ${whole(collected)} of ${whole(billed)} · ${whole(outstanding)} owed`}
          value={`${collectionRate}%`}
        />
      ))}
    </Section>
  </>
);

/**
 * The most invoices that are drawn; the others are still in the report and in the count.
 */
const LISTED = 100;

/**
 * The rows by age follow the order of the keys in `aging`, as nothing sorts them here: text keys
 * keep the order in which they were added, but JavaScript puts whole-number keys first.
 */
export function Owed({ total, aging, items }: OutstandingReport) {
  // Takes the first ones in the order they came. Of 250 invoices, 100 are listed, the heading says
  // 250, and `onlyTheFirst` gets both to make the footer. With 100 or fewer, `slice` returns them
  // all.
  const listed = items.slice(0, LISTED);
  // A year group that is null or absent becomes an empty text, because the template would
  // otherwise print 'null' or 'undefined'. The invoices carry an `invoiceId` and no `id`, so
  // `keyOf` names it as their key.
  return (
    <>
      <Card>
        <Text variant="footnote" tone="secondary">
          Owed in total
        </Text>
        <Text variant="largeTitle">{formatBirr(total)}</Text>
      </Card>
      <Section title="How long it has been owed">
        {Object.entries(aging).map(([bucket, amount]) => (
          <Row key={bucket} title={humanise(bucket)} value={formatBirr(amount)} />
        ))}
      </Section>
      <Section
        title={`${items.length} unpaid invoices`}
        footer={onlyTheFirst(listed, items.length, 'The others are among the invoices.')}
      >
        <LongList items={listed} keyOf={({ invoiceId }) => invoiceId}>
          {({ student, invoiceNumber, gradeLevel, dueDate, bucket, balance }) => (
            <Row
              sentences
              title={student.name}
              detail={`${invoiceNumber} · ${gradeLevel ?? ''} · due ${formatDate(dueDate)} · ${humanise(bucket)}`}
              value={formatBirr(balance)}
            />
          )}
        </LongList>
      </Section>
    </>
  );
}
