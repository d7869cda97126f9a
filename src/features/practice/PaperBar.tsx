/*
 * Draws the row of buttons below a question: back, a counter that opens the overview, and forward,
 * which turns into the hand-in on the last question. It keeps no position itself; it reports the
 * wanted index to `onGo` and waits for a new `index`.
 */
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { PracticeQuestion } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { gutter, space, usePalette } from '@/ui/tokens';

type PaperBarProps = {
  /**
   * Counts from 0 and must point at a question in the list, because the counter reads that
   * question's number without a check.
   */
  index: number;
  questions: readonly PracticeQuestion[];
  onGo: (index: number) => void;
  onOverview: () => void;
  onHandIn: () => void;
};

/** Leads through the paper, always at the same place under the thumb. */
export function PaperBar({ index, questions, onGo, onOverview, onHandIn }: PaperBarProps) {
  const t = useWebT('practice');
  const palette = usePalette();
  // The space below is the larger of the device's inset and the usual gap, so the buttons keep
  // some distance where the inset is 0.
  const { bottom } = useSafeAreaInsets();
  const isLast = index === questions.length - 1;
  // Both outer buttons share the free width equally, which holds the counter in the middle
  // whichever button is on the right.
  const side = { flex: 1, paddingHorizontal: space.sm };
  return (
    <View
      style={{
        flexDirection: 'row',
        gap: space.sm,
        paddingHorizontal: gutter,
        paddingTop: space.sm,
        paddingBottom: Math.max(bottom, space.sm),
        borderTopWidth: 1,
        borderTopColor: palette.separator,
      }}
    >
      <Button
        variant="tinted"
        icon="chevronLeft"
        label={t('previous')}
        disabled={index === 0}
        onPress={() => onGo(index - 1)}
        style={side}
      />
      <Button
        variant="plain"
        label={`${questions[index].number}/${questions.length}`}
        onPress={onOverview}
        style={{ paddingHorizontal: space.sm }}
      />
      {isLast ? (
        <Button label={t('practiceHandIn')} onPress={onHandIn} style={side} />
      ) : (
        <Button variant="tinted" label={t('next')} onPress={() => onGo(index + 1)} style={side} />
      )}
    </View>
  );
}
