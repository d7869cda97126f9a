import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

type FieldPairProps = {
  /** The fields have hints or problems below them, and line up by their labels instead of their ends. */
  hinted?: boolean;
  children?: ReactNode;
};

/** Two short fields side by side, such as a month and its year. */
export const FieldPair = ({ hinted = false, children }: FieldPairProps) => (
  <View style={[styles.pair, hinted && { alignItems: 'flex-start' }]}>
    {Children.map(children, field => (
      <View style={styles.field}>{field}</View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', alignItems: 'flex-end', gap: space.md },
  field: { flex: 1 },
});
