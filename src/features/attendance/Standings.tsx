/*
 * Lists pupils with their attendance for the year so far, each with a percentage, a risk pill and
 * a bar coloured by the same risk. The number of sessions decides between two looks: at 0 the
 * percentage and bar are left out and a short note replaces the pill.
 */
import { View } from 'react-native';
import type { AbsenteeismRisk } from '@/domain/attendance';
import { LongList } from '@/ui/LongList';
import { Person } from '@/ui/Person';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { RowFrame } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { RISKS } from './risk';

/** How often one pupil came so far this year. */
export interface Standing {
  /**
   * Identifies the row in the list, so it must be unique among the items.
   */
  enrollmentId: string;
  name: string;
  studentNumber: string;
  sectionName: string | null;
  absent: number;
  /** The registers that the pupil stands in. */
  sessions: number;
  /**
   * Ignored while sessions is 0, as is the risk, so neither is shown for a pupil whom no register
   * has counted.
   */
  attendancePercent: number;
  risk: AbsenteeismRisk;
}

/**
 * Items are drawn in the order given; the "Lowest first" of the footer depends on the caller. With
 * 40 sessions, 85 percent and MEDIUM, a row shows 85%, a caution pill reading "medium" and an
 * amber bar. The bar tests sessions > 0 because a bare 0 would be rendered as text straight inside
 * a View, which React Native rejects.
 */
export const Standings = ({ items }: { items: Standing[] }) => (
  <Section
    title="Attendance so far this year"
    footer="Lowest first. A late arrival counts as attending; an excused absence still counts as an absence."
  >
    <LongList items={items} keyOf={({ enrollmentId }) => enrollmentId}>
      {({ name, studentNumber, sectionName, absent, sessions, attendancePercent, risk }) => (
        <RowFrame value={sessions ? `${attendancePercent}%` : undefined}>
          <View style={{ flex: 1, gap: space.sm }}>
            <Person
              name={name}
              detail={`${studentNumber} · ${sectionName ?? '—'} · ${absent} absent`}
              pill={
                sessions ? (
                  <Pill label={risk.toLowerCase()} tone={RISKS[risk].tone} />
                ) : (
                  <Text variant="caption" tone="tertiary">
                    Not marked yet
                  </Text>
                )
              }
            />
            {sessions > 0 && <ProgressBar value={attendancePercent} hue={RISKS[risk].hue} />}
          </View>
        </RowFrame>
      )}
    </LongList>
  </Section>
);
