/*
 * Draws an academic year as a card and a term as a line with a bar for the time that has passed.
 * Both write their dates through span, which takes the formatter as an argument, so the year can
 * show the same days in two calendars. The card leaves its action and its contents to the caller,
 * and TermLine does the same with what stands below the bar.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AcademicTerm, AcademicYear } from '@/client/endpoints/academic';
import { dayIn } from '@/ui/calendar';
import { Card } from '@/ui/Card';
import { formatDate, formatEthiopian } from '@/ui/dates';
import { useNow } from '@/ui/now';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { isCurrentYear } from '@/ui/terms';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import type { Tone } from '@/ui/tone';
import { humanise, inOnePiece } from '@/ui/words';

/**
 * Colours the pill by status alone, while its label may say 'Current' instead of the status. A
 * status not listed here gets no tone.
 */
const TONES: Partial<Record<string, Tone>> = { ACTIVE: 'positive', UPCOMING: 'caution' };

type Span = { startsOn: string; endsOn: string };

/**
 * Cutting to ten characters keeps the year, month and day of an ISO text and drops any time after
 * them.
 */
const span = ({ startsOn, endsOn }: Span, write: (day: string) => string) =>
  // Of a moment, only its date counts.
  [startsOn, endsOn].map(day => inOnePiece(write(day.slice(0, 10)))).join(' — ');

/** How much of a term has passed, in percent. */
function passed({ startsOn, endsOn }: Span, now: Date): number {
  const start = dayIn(startsOn).getTime();
  const length = dayIn(endsOn).getTime() - start;
  // Held between 0 and 100: 25 days into a term of 100 gives 25, a term still to come gives 0, and
  // one long over gives 100. A length of zero or less returns 0, which avoids dividing by zero.
  return length > 0 ? Math.min(100, Math.max(0, (100 * (now.getTime() - start)) / length)) : 0;
}

type YearCardProps = { year: AcademicYear; action?: ReactNode; children?: ReactNode };

export function YearCard({ year, action, children }: YearCardProps) {
  return (
    <Card style={styles.year}>
      <View style={styles.head}>
        <Text variant="title3" role="heading" style={styles.title}>
          {year.label}
        </Text>
        <Pill label={isCurrentYear(year) ? 'Current' : humanise(year.status)} tone={TONES[year.status]} />
      </View>
      <Text variant="footnote" tone="secondary">
        {`${span(year, formatDate)}\n${span(year, formatEthiopian)}`}
      </Text>
      {action}
      {children}
    </Card>
  );
}

/** A term with how far it has got, and below it what can be done with its marks. */
export function TermLine({ term, children }: { term: AcademicTerm; children?: ReactNode }) {
  // The present moment comes from a hook and is handed to passed, which therefore depends on
  // nothing but its arguments.
  const now = useNow();
  return (
    <View style={styles.term}>
      <View style={styles.head}>
        <Text variant="headline" style={styles.title}>
          {term.name}
        </Text>
        {term.isLocked && <Pill icon="lock" label="Locked" />}
      </View>
      <Text variant="footnote" tone="secondary">
        {span(term, formatDate)}
      </Text>
      <ProgressBar value={passed(term, now)} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  year: { gap: space.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  title: { flex: 1 },
  term: { gap: space.sm, paddingTop: space.md },
});
