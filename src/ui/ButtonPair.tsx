import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { space } from '@/ui/tokens';

/** Buttons side by side; where their words don't fit beside each other, one below the other. */
export const ButtonPair = ({ children }: { children?: ReactNode }) => (
  <View style={styles.pair}>
    {Children.map(children, button => button && <View style={styles.button}>{button}</View>)}
  </View>
);

const styles = StyleSheet.create({
  pair: { flexDirection: 'row', flexWrap: 'wrap', gap: space.md },
  button: { flexGrow: 1, maxWidth: '100%' },
});
