import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

export type FactProps = {
  label: string;
  value: ReactNode;
  /** Takes a line of its own: for addresses, which break badly. */
  wide?: boolean;
};

export function Fact({ label, value, wide = false }: FactProps) {
  const written = typeof value === 'string' || typeof value === 'number';
  return (
    // Less than half a line each, so that two fit beside their gap on the smallest phone; both then grow.
    <View style={{ flexGrow: 1, flexBasis: wide ? '100%' : '44%', gap: 2 }}>
      <Text variant="footnote" tone="secondary">
        {label}
      </Text>
      {written ? <Text variant="callout">{value}</Text> : value}
    </View>
  );
}

export function FactGrid({ children }: { children?: ReactNode }) {
  return (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: space.lg, columnGap: space.md }}>
      {children}
    </View>
  );
}
