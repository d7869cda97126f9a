import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** Buttons side by side; where their words don't fit beside each other, one below the other. */
export function ButtonPair({ children }: { children?: ReactNode }) {
  const buttons = Children.toArray(children);
  // Without a button there would still be the gap around it.
  if (!buttons.length) return null;
  return (
    <View style={styles.pair}>
      {Children.map(buttons, button => (
        <View style={styles.button}>{button}</View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  button: { flexGrow: 1, maxWidth: '100%' },
});
