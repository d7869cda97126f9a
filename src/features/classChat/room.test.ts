/*
 * Checks which room comes into view for a kind and an earlier choice, by running the filter and
 * the pick one after the other as the screen does. The list puts a past year first, so taking
 * simply the first room would fail.
 */
import { expect, test } from 'vitest';
import { roomsOf, roomToShow, type ClassChatRoom, type RoomKind } from './room';

/**
 * Only rooms of 2019 are open, which makes it the present year in these tests.
 */
const room = (roomId: string, year: number, kind?: RoomKind): ClassChatRoom => ({
  roomId,
  kind,
  sectionId: '',
  sectionName: '',
  academicYearId: `${year}`,
  academicYearLabel: '',
  isOpen: year === 2019,
});
const rooms = [
  room('8A', 2018),
  room('9A', 2019),
  room('9B', 2019),
  room('grade 9', 2019, 'GRADE'),
  room('grade 8', 2018, 'GRADE'),
  room('7A', 2017),
];

test.each<[string, RoomKind, string | undefined, string]>([
  ['the present one first', 'CLASS', undefined, '9A'],
  ['a past year', 'CLASS', '8A', '8A'],
  ['another child’s of the same year', 'CLASS', '9B', '9B'],
  ['the grade’s of the chosen year', 'GRADE', '8A', 'grade 8'],
  ['the grade’s present one where there is none of that year', 'GRADE', '7A', 'grade 9'],
])('shows %s', (_, kind, chosen, expected) => {
  // The choice is looked up among all rooms, not those in view, so a class can lead to the grade
  // room of its year.
  const shown = roomToShow(
    roomsOf(rooms, kind),
    rooms.find(({ roomId }) => roomId === chosen),
  );
  expect(shown?.roomId).toBe(expected);
});

test('without rooms for grades all are in view', () => {
  expect(roomsOf([room('9A', 2019)], 'GRADE')).toHaveLength(1);
  expect(roomToShow(roomsOf([room('grade 9', 2019, 'GRADE')], 'CLASS'))).toBeUndefined();
});
