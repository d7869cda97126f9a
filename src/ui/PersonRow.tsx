import type { ReactNode } from 'react';
import { useWindowDimensions } from 'react-native';
import { Avatar } from '@/ui/Avatar';
import { Row, type RowProps } from '@/ui/Row';

const NARROW = 360;

export type PersonRowProps = Pick<RowProps, 'value' | 'selected' | 'onPress' | 'onLongPress'> & {
  name: string;
  /** What tells two people of one name apart: a number, a class, a job. */
  detail?: string;
  /** The address of a photo; null draws initials, and without it there is no picture. */
  photoUrl?: string | null;
  pill?: ReactNode;
  /** A button or a field at the end of the row. */
  action?: ReactNode;
};

/**
 * A pupil, a parent or a colleague in a list. The name gets the room first, so that no two people look alike: the
 * pill stands below it, and on a small phone the picture makes way for the action.
 */
export function PersonRow({ name, detail, photoUrl, pill, action, ...row }: PersonRowProps) {
  const { width } = useWindowDimensions();
  const hasPhoto = photoUrl !== undefined && (width >= NARROW || !action);
  return (
    <Row
      {...row}
      leading={hasPhoto && <Avatar name={name} uri={photoUrl} size={36} />}
      title={name}
      detail={detail}
      note={pill}
      accessory={action}
    />
  );
}
