import type { ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';
import { Person, type PersonProps } from '@/ui/Person';
import { NARROW, RowFrame, type RowFrameProps } from '@/ui/Row';

export type PersonRowProps = PersonProps &
  Pick<RowFrameProps, 'value' | 'selected' | 'onPress' | 'onLongPress'> & {
    /** A button or a field at the end of the row. */
    action?: ReactNode;
  };

/** A pupil, a parent or a colleague in a list. On a small phone the picture makes way for the action. */
export function PersonRow({ name, detail, photoUrl, pill, action, ...row }: PersonRowProps) {
  const { width } = useWindowDimensions();
  const hasRoom = width >= NARROW || !action;
  return (
    <RowFrame {...row} accessory={action}>
      <Person name={name} detail={detail} photoUrl={hasRoom ? photoUrl : undefined} pill={pill} />
    </RowFrame>
  );
}
