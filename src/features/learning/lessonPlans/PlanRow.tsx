/*
 * Lays out one lesson plan as a row: badge and pill coloured by its status, then title, week and
 * review note, with the caller's buttons at the end.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { LessonPlan } from '@/client/endpoints/learning';
import { formatDate } from '@/ui/dates';
import { IconBadge } from '@/ui/Icon';
import { Pill } from '@/ui/Pill';
import { RowFrame } from '@/ui/Row';
import { Text } from '@/ui/Text';
import type { Tone } from '@/ui/tone';
import { space, type HueName } from '@/ui/tokens';
import { humanise } from '@/ui/words';

/**
 * A status that isn't listed, such as DRAFT or SUBMITTED, falls back to slate and neutral in
 * PlanRow. Partial makes the type checker insist on that fallback.
 */
const LOOKS: Partial<Record<string, { hue: HueName; tone: Tone }>> = {
  APPROVED: { hue: 'green', tone: 'positive' },
  RETURNED: { hue: 'orange', tone: 'caution' },
};

/** The plan of a week, why it came back, and below it what can be done with it. */
export function PlanRow({ plan, children }: { plan: LessonPlan; children: ReactNode }) {
  const { title, weekOf, status, reviewNote } = plan;
  const { hue, tone } = LOOKS[status] ?? { hue: 'slate', tone: 'neutral' };
  // An absent note is filtered out before the join, so the week isn't followed by an empty line.
  return (
    <RowFrame leading={<IconBadge icon="calendar" hue={hue} size={30} />}>
      <View style={styles.plan}>
        <Text>{title}</Text>
        <Text variant="footnote" tone="secondary">
          {[`Week of ${formatDate(weekOf)}`, reviewNote].filter(Boolean).join('\n')}
        </Text>
        <View style={styles.standing}>
          <Pill label={humanise(status)} tone={tone} />
          <View style={styles.steps}>{children}</View>
        </View>
      </View>
    </RowFrame>
  );
}

/**
 * The line with the pill stays at least 32 high even without buttons, and `steps` takes the
 * remaining width to push them to the end.
 */
const styles = StyleSheet.create({
  plan: { flex: 1, gap: 2 },
  standing: { flexDirection: 'row', alignItems: 'center', minHeight: 32, gap: space.sm },
  steps: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end' },
});
