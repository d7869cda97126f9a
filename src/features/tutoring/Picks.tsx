/*
 * Draws a labelled group of chips and keeps no selection itself: the caller says what is chosen
 * and acts on each press.
 */
import { Chip } from '@/ui/Chip';
import { FieldFrame } from '@/ui/FieldFrame';
import { Flow } from '@/ui/Flow';

type PicksProps = {
  label: string;
  codes: readonly string[];
  chosen: readonly string[];
  word: (code: string) => string;
  /**
   * Gets the code that was pressed, not the new selection, so the caller decides whether it is
   * added, removed or replaces the others.
   */
  onToggle: (code: string) => void;
};

/** Any number of codes to choose, under what they are. */
export const Picks = ({ label, codes, chosen, word, onToggle }: PicksProps) => (
  <FieldFrame label={label}>
    <Flow>
      {codes.map(code => (
        <Chip key={code} label={word(code)} selected={chosen.includes(code)} onPress={() => onToggle(code)} />
      ))}
    </Flow>
  </FieldFrame>
);
