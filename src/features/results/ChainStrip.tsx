/*
 * Draws the result chain as a row of coloured pills with chevrons between them. Each pill is
 * coloured by its place relative to the stage given, so the strip keeps no state of its own and
 * follows the order of RESULT_CHAIN.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { RESULT_CHAIN, rankOf } from '@/features/results/chain';
import { Icon } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { radius, usePalette } from '@/ui/tokens';

/** The stages of a class's results, with the one at which it stands. */
export function ChainStrip({ stage }: { stage: string }) {
  const palette = usePalette();
  // Each pair is background first, then text; they are taken apart in that order below.
  const done = [palette.positiveSoft, palette.positive];
  const current = [palette.accent, palette.onAccent];
  const toCome = [palette.surfaceMuted, palette.secondaryLabel];
  return (
    <View style={styles.strip}>
      {RESULT_CHAIN.map(({ status, label }, place) => {
        // Negative is behind the class, zero is where it stands, positive is ahead. With a stage
        // of rank 2, place 0 gives -2 and is done, place 3 gives 1 and is to come.
        const distance = place - rankOf(stage);
        const [ground, color] = distance < 0 ? done : distance === 0 ? current : toCome;
        return (
          <Fragment key={status}>
            {place > 0 && <Icon name="chevron" size={12} color={palette.tertiaryLabel} />}
            <View
              accessible
              accessibilityLabel={label}
              accessibilityState={{ selected: distance === 0 }}
              style={[styles.stage, { backgroundColor: ground }]}
            >
              <Text variant="caption" style={{ color, fontWeight: '600' }}>
                {label}
              </Text>
            </View>
          </Fragment>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 4 },
  stage: { paddingHorizontal: 9, paddingVertical: 3, borderRadius: radius.pill },
});
