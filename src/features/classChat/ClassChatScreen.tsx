/*
 * Shows the class conversations open to the signed-in user, starting from the page of one child.
 * The outer component waits for both the list of rooms and the child, then hands the ordered list
 * down; until then, and when the list is empty, a plain screen with the loading or empty state
 * stands in. The inner component keeps only what was picked, a kind and a room, and derives the
 * room to show from these on each render. It also owns the unsent words, which it lends to the
 * room in view.
 */
import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { communication } from '@/client/endpoints/communication';
import { useKeyboardOverlap } from '@/device/keyboard';
import { useChild } from '@/features/portal/child';
import { useWebT } from '@/i18n/web';
import { PageTitle } from '@/ui/PageTitle';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { StateView } from '@/ui/StateView';
import { gutter, space, usePalette } from '@/ui/tokens';
import { idOf, isOfGrade, ownFirst, roomsOf, roomToShow, type ClassChatRoom, type RoomKind } from './room';
import { RoomPick } from './RoomPick';
import { RoomView } from './RoomView';
import { useWriting } from './useWriting';

/** The rooms in which a class, or a whole grade, talks: first that of the child it was opened from. */
export function ClassChatScreen({ studentId }: { studentId: string }) {
  const t = useWebT('portal.chat');
  const title = useWebT('nav')('myClass');
  const rooms = useQuery({
    queryKey: ['communication', 'class-rooms'],
    queryFn: () => communication.classRooms<{ items: ClassChatRoom[] }>(),
  });
  const { child, isLoading } = useChild(studentId);
  // The order of the rooms depends on the child's enrolment, so both reads have to end first.
  // Rendered earlier, another child's room could stand first and then be swapped under the reader.
  if (rooms.data?.items.length && !isLoading) {
    return (
      <>
        <PageTitle title={title} />
        <Rooms rooms={ownFirst(rooms.data.items, child?.enrollment)} />
      </>
    );
  }
  return (
    <Screen title={title} shows={[rooms]}>
      <Reading
        of={rooms}
        loading={<StateView loading />}
        empty={{ icon: 'chat', title: t('noRoom'), detail: t('noRoomBody') }}
      />
    </Screen>
  );
}

function Rooms({ rooms }: { rooms: readonly ClassChatRoom[] }) {
  const t = useWebT('portal.chat');
  const palette = usePalette();
  const { bottom } = useSafeAreaInsets();
  const page = useRef<View>(null);
  // Measured against the page's own view, which therefore must not be flattened away on Android.
  // Where there is no overlap, the bottom inset pads the page instead.
  const keyboard = useKeyboardOverlap(page);
  const [kind, setKind] = useState<RoomKind>('CLASS');
  // Kept when the kind changes: with 8A of 2018 chosen, a switch to grades finds no such room in
  // view and falls to the grade room of the same year.
  const [chosen, setChosen] = useState<ClassChatRoom>();
  const inView = roomsOf(rooms, kind);
  const room = roomToShow(inView, chosen);
  // Called above RoomView, whose key remounts it for each room; held inside it, this state would
  // start anew with every switch.
  const writing = useWriting(room ? idOf(room) : '');

  return (
    <View
      ref={page}
      collapsable={false}
      style={{ flex: 1, backgroundColor: palette.canvas, paddingBottom: keyboard || bottom }}
    >
      <View style={styles.head}>
        {rooms.some(isOfGrade) && (
          <Segmented
            value={kind}
            onChange={setKind}
            options={[
              { value: 'CLASS', label: t('kindClass') },
              { value: 'GRADE', label: t('kindGrade') },
            ]}
          />
        )}
        {room && <RoomPick rooms={inView} shown={room} onPick={setChosen} />}
      </View>
      {room ? (
        <RoomView key={idOf(room)} listed={room} writing={writing} />
      ) : (
        <StateView icon="chat" title={t('noRoom')} detail={t('noRoomBody')} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.xs, paddingHorizontal: gutter, paddingVertical: space.xs },
});
