import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** Small pieces side by side, on as many lines as they take: pills, pictures, chips of which all are to be seen. */
export const Flow = ({ children }: { children?: ReactNode }) => <View style={styles.lines}>{children}</View>;

const styles = StyleSheet.create({
  lines: { flexDirection: 'row', flexWrap: 'wrap', gap: space.sm },
});
