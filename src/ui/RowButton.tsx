import { StyleSheet } from 'react-native';
import { Button, type ButtonProps } from '@/ui/Button';
import { space } from '@/ui/tokens';

/** What can be done with a row. It stands `below` the row, whose words then have the whole line. */
export const RowButton = (button: Pick<ButtonProps, 'label' | 'busy' | 'onPress'>) => (
  <Button compact variant="plain" style={styles.button} {...button} />
);

const styles = StyleSheet.create({
  // Its room for the finger reaches into the space around the row's words.
  button: { alignSelf: 'flex-end', marginTop: -space.md, marginRight: -space.md, marginBottom: -space.sm },
});
