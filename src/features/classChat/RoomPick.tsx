/*
 * Names the room that is being read and, where there are others, opens a sheet to change to one of
 * them. It keeps no choice itself: the shown room comes in, the picked one goes out through a
 * callback, and the parent then renders it with the new room. The sheet works with ids, which are
 * turned back into rooms from the same list.
 */
import { StyleSheet } from 'react-native';
import { useWebT } from '@/i18n/web';
import { Icon } from '@/ui/Icon';
import { OptionSheet } from '@/ui/OptionSheet';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { idOf, type ClassChatRoom } from './room';

interface RoomPickProps {
  rooms: readonly ClassChatRoom[];
  shown: ClassChatRoom;
  onPick: (room: ClassChatRoom) => void;
}

const nameOf = ({ sectionName, academicYearLabel }: ClassChatRoom) => `${sectionName} · ${academicYearLabel}`;

/** To whom somebody writes, and the way to their other rooms. It stays in sight, however long the conversation is. */
export function RoomPick({ rooms, shown, onPick }: RoomPickProps) {
  const t = useWebT('portal.chat');
  const { secondaryLabel } = usePalette();
  const list = useSheet();
  const name = (
    <Text variant="footnote" tone="secondary" style={{ textAlign: 'center' }}>
      {nameOf(shown)}
    </Text>
  );
  // With nothing to choose from, the name stands alone and can't be pressed.
  if (rooms.length < 2) return name;

  // A parent may have several classes in the same year.
  const isByYear = new Set(rooms.map(({ academicYearId }) => academicYearId)).size === rooms.length;
  // Asks for a year only if no two rooms share one. 8A of 2018 and 9A of 2019 make two years for
  // two rooms, so the year tells them apart; 9A and 9B of 2019 make one year for two, so the
  // question is for the room.
  const title = t(isByYear ? 'whichYear' : 'whichRoom');
  return (
    <>
      <Press
        accessibilityLabel={`${title}: ${nameOf(shown)}`}
        hitSlop={8}
        onPress={list.open}
        style={styles.pick}
      >
        {name}
        <Icon name="chevronDown" size={16} color={secondaryLabel} />
      </Press>
      {list.show((_, close) => (
        <OptionSheet
          onClose={close}
          title={title}
          value={idOf(shown)}
          options={rooms.map(room => ({
            value: idOf(room),
            ...(room.isOpen
              ? { label: t('roomNow', { section: room.sectionName }), detail: room.academicYearLabel }
              : { label: nameOf(room) }),
          }))}
          onChange={id => onPick(rooms.find(room => idOf(room) === id)!)}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  pick: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    gap: space.xs,
    minHeight: 32,
    paddingHorizontal: space.md,
  },
});
