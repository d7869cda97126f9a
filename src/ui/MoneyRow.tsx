import { useWindowDimensions } from 'react-native';
import { NARROW, Row, type RowProps } from '@/ui/Row';

/** Whose money it is, and how much: neither is cut. On a small phone the icon makes way for them. */
export function MoneyRow({ icon, ...row }: Omit<RowProps, 'sentences' | 'wide'>) {
  const { width } = useWindowDimensions();
  return <Row {...row} sentences wide icon={width < NARROW ? undefined : icon} />;
}
