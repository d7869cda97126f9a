/*
 * Shows the reports of books that cannot be found and lets the librarian write one off or open the
 * sheet that charges for it. The list comes from lostQuery, which the library desk also uses for
 * the count on its chip. A write-off runs straight from the card and is checked by reading the
 * report's status again, while a charge is left to ChargeSheet. The card offers these two
 * decisions only while its report is REPORTED.
 */
import { useQuery } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { library } from '@/client/endpoints/library';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { ChargeSheet } from './ChargeSheet';

/** A borrower says that a book cannot be found. */
export interface LostReport {
  id: string;
  status: string;
  item: { title: string };
  accessionNumber: string;
  /**
   * Where this is null the card says 'A borrower'.
   */
  student: { name: string; studentNumber?: string | null } | null;
  dueOn: string;
  reportedAt: string;
  /**
   * Either note may be null, and its paragraph is then left out of the card.
   */
  reportedNote: string | null;
  decisionNote: string | null;
  /** What the school paid for the copy, in Birr. */
  suggestedAmount: string | null;
}

export const lostQuery = {
  queryKey: ['library', 'lost'],
  // readLoss calls this function itself, past the query cache, so it sees the report as it stands
  // at that moment and not as last listed.
  queryFn: () => library.lostReports<{ items: LostReport[] }>(),
};

/** What has become of a report by now. */
export const readLoss = async (id: string) =>
  (await lostQuery.queryFn()).items.find(report => report.id === id);

/**
 * Partial, so that a status without an entry is typed as undefined and the card has to handle it:
 * it falls back to the humanised status without a tone.
 */
const STATUSES: Partial<Record<string, { label: string; tone?: Tone }>> = {
  REPORTED: { label: 'Still looking', tone: 'caution' },
  CHARGED: { label: 'Billed', tone: 'critical' },
  SETTLED: { label: 'Paid', tone: 'positive' },
  WRITTEN_OFF: { label: 'Written off' },
};

/** Books that their borrowers cannot find, and what the librarian makes of it. */
export function LostReports() {
  const reports = useQuery(lostQuery);
  const charging = useSheet<LostReport>(oneOf(reports));
  // One change serves the whole list. It is run with a report's id, and isBusyWith asks by the
  // same id, so that the button of that card shows as busy and the others don't.
  const writeOff = useChange(
    (id: string) => library.writeOffLoss<unknown>(id, 'Written off by the librarian — no charge.'),
    {
      touches: [['library']],
      // A write-off is known by the status, as long as the list still holds the report. A missing
      // one gives undefined, which doesn't count as written off.
      lookUp: async id => (await readLoss(id))?.status === 'WRITTEN_OFF',
      done: ['Written off', 'No bill, and nothing owed.'],
      failed: 'Nothing changed',
      waits: true,
    },
  );
  return (
    <>
      <Reading
        of={reports}
        strict
        empty={{
          icon: 'books',
          title: 'Nothing reported',
          detail: 'A borrower who cannot find a book can say so from their own library page.',
        }}
      >
        {({ items }) => (
          <>
            <Text variant="footnote" tone="secondary">
              A report is not a verdict — nothing is owed until you say so.
            </Text>
            <LongList items={items}>
              {report => (
                <View style={styles.report}>
                  <ReportCard
                    report={report}
                    isBusy={writeOff.isBusyWith(report.id)}
                    onWriteOff={() => writeOff.run(report.id)}
                    onCharge={() => charging.open(report)}
                  />
                </View>
              )}
            </LongList>
          </>
        )}
      </Reading>
      {charging.show((loss, close) => (
        <ChargeSheet loss={loss} onClose={close} />
      ))}
    </>
  );
}

type ReportCardProps = {
  report: LostReport;
  isBusy: boolean;
  onWriteOff: () => void;
  onCharge: () => void;
};

function ReportCard({ report, isBusy, onWriteOff, onCharge }: ReportCardProps) {
  const { status, item, accessionNumber, student, dueOn, reportedAt, reportedNote, decisionNote } = report;
  // A number of '12' gives ' (12)' with its leading space; null, an empty text or no student gives
  // nothing, so the name has no empty brackets after it.
  const number = student?.studentNumber ? ` (${student.studentNumber})` : '';
  return (
    <Card>
      <View style={styles.head}>
        <Text variant="headline" style={styles.title}>
          {item.title}
        </Text>
        <Pill {...(STATUSES[status] ?? { label: humanise(status) })} />
      </View>
      <Text variant="footnote" tone="secondary">
        {dotted(
          accessionNumber,
          `${student?.name ?? 'A borrower'}${number}`,
          `due ${formatDate(dueOn)}`,
          `reported ${formatDate(reportedAt)}`,
        )}
      </Text>
      {reportedNote && <Text variant="callout">{reportedNote}</Text>}
      {decisionNote && (
        <Text variant="callout" tone="secondary">
          {decisionNote}
        </Text>
      )}
      {status === 'REPORTED' && (
        <ButtonPair>
          <Button compact variant="outline" label="Write it off" busy={isBusy} onPress={onWriteOff} />
          <Button compact label="Charge for it" onPress={onCharge} />
        </ButtonPair>
      )}
    </Card>
  );
}

/**
 * The title takes the free width, which keeps the status pill at the far end of the row.
 */
const styles = StyleSheet.create({
  report: { paddingBottom: space.lg },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  title: { flex: 1 },
});
