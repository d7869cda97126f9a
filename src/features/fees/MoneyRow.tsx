import { useWindowDimensions } from 'react-native';
import { formatBirr } from '@/ui/format';
import { Row, type RowProps } from '@/ui/Row';

const NARROW = 360;

type MoneyRowProps = Omit<RowProps, 'title' | 'value' | 'sentences'> & {
  name: string;
  /** In Birr. */
  amount: string;
};

/** Whose money it is, and how much: neither is cut. On a small phone the icon makes way for them. */
export function MoneyRow({ name, amount, icon, ...row }: MoneyRowProps) {
  const { width } = useWindowDimensions();
  return (
    <Row
      {...row}
      sentences
      icon={width < NARROW ? undefined : icon}
      title={name}
      value={formatBirr(amount)}
    />
  );
}
