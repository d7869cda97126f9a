/*
 * Draws one lesson plan as a row with a status pill, and places the caller's actions beneath it,
 * aligned to the end. The row knows nothing of what the actions do.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import type { LessonPlan } from '@/client/endpoints/learning';
import { formatDate, humanise } from '@/ui/format';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import type { Tone } from '@/ui/tone';
import type { HueName } from '@/ui/tokens';

/**
 * Partial makes the type admit that a status may be absent, so a look-up has to supply a fallback.
 */
const LOOKS: Partial<Record<string, { hue: HueName; tone: Tone }>> = {
  APPROVED: { hue: 'green', tone: 'positive' },
  RETURNED: { hue: 'orange', tone: 'caution' },
};

/** The plan of a week, why it came back, and below it what can be done with it. */
export function PlanRow({ plan, children }: { plan: LessonPlan; children: ReactNode }) {
  // A missing or empty reviewNote is filtered out before joining, so no blank second line appears
  // under the week.
  const { title, weekOf, status, reviewNote } = plan;
  // Any status other than APPROVED and RETURNED gets the slate, neutral look, so a new status
  // still renders.
  const { hue, tone } = LOOKS[status] ?? { hue: 'slate', tone: 'neutral' };
  return (
    <View>
      <Row
        icon="calendar"
        hue={hue}
        title={title}
        detail={[`Week of ${formatDate(weekOf)}`, reviewNote].filter(Boolean).join('\n')}
        sentences
        note={<Pill label={humanise(status)} tone={tone} />}
      />
      <View style={{ flexDirection: 'row', justifyContent: 'flex-end' }}>{children}</View>
    </View>
  );
}
