import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** Two short fields side by side, such as a month and its year. */
export const FieldPair = ({ children }: { children?: ReactNode }) => (
  <View style={styles.pair}>
    {Children.map(children, field => (
      <View style={styles.field}>{field}</View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', alignItems: 'flex-end', gap: space.md },
  field: { flex: 1 },
});
