/*
 * Shows how far along the given step is, and scrolls the page to this box when the step changes.
 * The step last scrolled to sits in a ref, so noting it causes no further render.
 */
import { use, useEffect, useRef, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '@/ui/Card';
import { ProgressBar } from '@/ui/Progress';
import { ViewportContext } from '@/ui/ScrollArea';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { STEP_TITLES } from './application';

/** How far the family has come. The next step begins here, though its button stood at the end of the last one. */
export function StepProgress({ step, children }: { step: number; children?: ReactNode }) {
  const viewport = use(ViewportContext);
  const box = useRef<View>(null);
  const shown = useRef(step);
  useEffect(() => {
    const page = viewport?.content.current;
    // Nothing scrolls on mounting, as `shown` starts at the given step. Without a page the old
    // step is kept, so the change still counts when the effect next runs.
    if (shown.current === step || !page) return;
    shown.current = step;
    box.current?.measureLayout(page, (_x, top, _width, height) => viewport.show(top, height));
  }, [step, viewport]);
  // Step 2 gives 33 and step 6 gives 100.
  const share = Math.round((step / 6) * 100);
  // Without collapsable={false} Android may drop the native view that measureLayout needs.
  return (
    <View ref={box} collapsable={false} style={styles.top}>
      {children}
      <Card>
        <View style={styles.words}>
          <Text variant="subhead" style={styles.title}>
            {`Step ${step} of 6 — ${STEP_TITLES[step - 1]}`}
          </Text>
          <Text variant="subhead" tone="secondary">{`${share}%`}</Text>
        </View>
        <ProgressBar value={share} />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  top: { gap: space.lg },
  words: { flexDirection: 'row', gap: space.md },
  title: { flex: 1, fontWeight: '600' },
});
