/*
 * Draws one section of a page with its number, its editor and the buttons that move or remove it.
 * It keeps no state: every action passes the owner a function from the current blocks to the next
 * ones. Sections are told apart by their place in the list alone, so place must match the list
 * that the function receives.
 */
import { StyleSheet, View } from 'react-native';
import type { PageBlock } from '@/client/endpoints/cms';
import { ToldError } from '@/client/errorText';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { FormProblem } from '@/ui/FormProblem';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { BlockEditor } from './BlockEditor';
import { BLOCK_LABELS } from './blocks';
import { swapped } from './workingCopy';

const NOT_RIGHT = new ToldError('Something here is missing or too long, so the page was not saved.');

type BlockCardProps = {
  block: PageBlock;
  /**
   * Counted from zero, while the heading counts from one: place 0 reads "1."
   */
  place: number;
  isLast: boolean;
  albums: readonly { value: string; label: string }[];
  /** The school did not take it as it stands. */
  isRefused: boolean;
  /**
   * The function must return a new list and leave the given one untouched, as filter and with do.
   */
  change: (write: (blocks: readonly PageBlock[]) => readonly PageBlock[]) => void;
};

/** A section of the page with its fields, and the ways to move it or take it out. */
export function BlockCard({ block, place, isLast, albums, isRefused, change }: BlockCardProps) {
  // Only the arrows pass disabled: the first section has no neighbour at place -1, and the last
  // has none after it.
  const step = (label: string, onPress: () => void, disabled = false) => (
    <Button compact variant="plain" label={label} disabled={disabled} style={styles.step} onPress={onPress} />
  );
  return (
    <Card style={styles.card}>
      <View style={styles.header}>
        <Text variant="headline" role="heading" style={styles.title}>
          {`${place + 1}. ${BLOCK_LABELS[block.type] ?? block.type}`}
        </Text>
        {step('↑', () => change(blocks => swapped(blocks, place, place - 1)), place === 0)}
        {step('↓', () => change(blocks => swapped(blocks, place, place + 1)), isLast)}
        {step('Remove', () => change(blocks => blocks.filter((_, other) => other !== place)))}
      </View>
      <BlockEditor
        block={block}
        albums={albums}
        onChange={written => change(blocks => blocks.with(place, written))}
      />
      <FormProblem error={isRefused ? NOT_RIGHT : null} />
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'center' },
  title: { flex: 1 },
  step: { minWidth: 44, paddingHorizontal: space.sm },
});
