import { Icon } from '@/ui/Icon';
import { Row, type RowProps } from '@/ui/Row';
import { usePalette } from '@/ui/tokens';

type TickRowProps = Omit<RowProps, 'accessory' | 'selected'> & { isTicked: boolean };

/** A period that can be ticked. */
export function TickRow({ isTicked, ...row }: TickRowProps) {
  const palette = usePalette();
  return (
    <Row
      {...row}
      selected={isTicked}
      accessory={!isTicked && <Icon name="chevron" size={17} color={palette.tertiaryLabel} />}
    />
  );
}
