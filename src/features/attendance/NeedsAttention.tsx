/*
 * Lists the pupils flagged for missing too much school, with their risk and the reasons for it,
 * and opens a pupil's page on a press. The flagging has been done before the report gets here;
 * this code only words it. The thresholds are used in text alone, both when somebody is flagged
 * and when nobody is, so that the reader can see what the flag means.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import type { AbsenteeismRisk } from '@/domain/attendance';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { onlyTheFirst, sentences } from '@/ui/words';
import { RISKS } from './risk';

/** The pupils who miss too much, and what counts as too much. */
export interface ChronicAbsenceReport {
  /** Of all; the list may hold fewer. */
  total: number;
  thresholds: {
    lowRiskPercent: number;
    absencesInWindow: number;
    windowDays: number;
    consecutiveDays: number;
  };
  items: {
    /**
     * Identifies the row in the list, whereas `studentId` is what leads to the pupil's page.
     */
    enrollmentId: string;
    studentId: string;
    name: string;
    studentNumber: string;
    /**
     * Null is shown as "No class", so the line with the student number keeps its shape.
     */
    sectionName: string | null;
    attendancePercent: number;
    risk: AbsenteeismRisk;
    reasons: string[];
  }[];
}

export function NeedsAttention({ total, thresholds, items }: ChronicAbsenceReport) {
  const { lowRiskPercent, absencesInWindow, windowDays, consecutiveDays } = thresholds;
  // Shared by the empty state and the footer so that both name the same limits. With 5, 30 and 3
  // it reads "5 absences in 30 days, or 3 days in a row".
  const limits = `${absencesInWindow} absences in ${windowDays} days, or ${consecutiveDays} days in a row`;
  if (!items.length) {
    return (
      <StateView
        icon="check"
        title="Nobody is flagged"
        detail={`Below ${lowRiskPercent}% attendance, ${limits} would raise a flag here.`}
      />
    );
  }
  // The heading counts all flagged pupils, not the rows: with 50 items out of a total of 80 it
  // says 80. `onlyTheFirst` gets both numbers for the footer, along with the advice to choose a
  // class.
  return (
    <Section
      title={`${total} children need attention`}
      footer={sentences(
        onlyTheFirst(items, total, 'Choose a class to see the others.'),
        `Flagged below ${lowRiskPercent}% attendance, at ${limits}.`,
      )}
    >
      <LongList items={items} keyOf={({ enrollmentId }) => enrollmentId}>
        {({ studentId, name, studentNumber, sectionName, attendancePercent, risk, reasons }) => (
          <Row
            icon="warning"
            hue={RISKS[risk].hue}
            sentences
            title={`${name} · ${attendancePercent}%`}
            detail={[`${studentNumber} · ${sectionName ?? 'No class'}`, ...reasons].join('\n')}
            accessory={<Pill label={risk.toLowerCase()} tone={RISKS[risk].tone} />}
            onPress={() => router.push(path('/students', studentId))}
          />
        )}
      </LongList>
    </Section>
  );
}
