import { View } from 'react-native';
import { Chip, ChipRow } from '@/ui/Chip';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

export type PicksProps = {
  label: string;
  codes: readonly string[];
  chosen: readonly string[];
  word: (code: string) => string;
  onToggle: (code: string) => void;
};

/** Any number of codes to choose, under what they are. */
export const Picks = ({ label, codes, chosen, word, onToggle }: PicksProps) => (
  <View style={{ gap: space.sm }}>
    <Text variant="footnote" tone="secondary">
      {label}
    </Text>
    <ChipRow>
      {codes.map(code => (
        <Chip key={code} label={word(code)} selected={chosen.includes(code)} onPress={() => onToggle(code)} />
      ))}
    </ChipRow>
  </View>
);
