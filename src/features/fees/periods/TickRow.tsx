/*
 * Draws a money row that shows whether it is ticked: the chevron is there only while it is not,
 * since a ticked row passes `false` as its accessory.
 */
import { Icon } from '@/ui/Icon';
import { MoneyRow } from '@/ui/MoneyRow';
import type { RowProps } from '@/ui/Row';
import { usePalette } from '@/ui/tokens';

type TickRowProps = Omit<RowProps, 'accessory' | 'selected' | 'sentences'> & { isTicked: boolean };

/** A period that can be ticked. */
export function TickRow({ isTicked, ...row }: TickRowProps) {
  const palette = usePalette();
  return (
    <MoneyRow
      {...row}
      selected={isTicked}
      accessory={!isTicked && <Icon name="chevron" size={17} color={palette.tertiaryLabel} />}
    />
  );
}
