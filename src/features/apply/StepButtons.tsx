/*
 * Sets a Back button beside the step's main button, which takes the remaining props but not a
 * style, since its own comes last.
 */
import { StyleSheet, View } from 'react-native';
import { Button, type ButtonProps } from '@/ui/Button';
import { space } from '@/ui/tokens';

/** Back, and what the family most likely wants next. */
export const StepButtons = ({ onBack, ...next }: ButtonProps & { onBack: () => void }) => (
  <View style={styles.pair}>
    <Button variant="outline" label="Back" style={styles.back} onPress={onBack} />
    <Button {...next} style={styles.next} />
  </View>
);

/**
 * Flex 1 beside flex 2 gives Back about a third of the width.
 */
const styles = StyleSheet.create({
  pair: { flexDirection: 'row', gap: space.md },
  back: { flex: 1, paddingHorizontal: space.sm },
  next: { flex: 2, paddingHorizontal: space.sm },
});
