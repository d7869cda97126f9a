import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** Buttons side by side, of one width where their words allow it; where they don't fit, one below the other. */
export const ButtonPair = ({ children }: { children?: ReactNode }) => (
  <View style={styles.pair}>{children}</View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
});
