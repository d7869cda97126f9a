export interface PlacementCandidate {
  id: string;
  student: { gender?: string | null };
}

export interface PlacementSection {
  id: string;
  capacity: number;
  /** Pupils who are in it already. */
  enrolledCount: number;
}

export interface PlacementOptions {
  /** FILL fills one section after the other; SPREAD makes them come out the same size. */
  strategy: string;
  /** Keeps the mix of girls and boys even while spreading. */
  balanceGender: boolean;
}

interface Room {
  id: string;
  free: number;
  size: number;
  placed: string[];
}

const byGender = (candidates: readonly PlacementCandidate[]) => {
  const girls = candidates.filter(({ student }) => student.gender === 'FEMALE');
  const boys = candidates.filter(({ student }) => student.gender === 'MALE');
  const others = candidates.filter(({ student }) => student.gender !== 'FEMALE' && student.gender !== 'MALE');
  return [...girls, ...boys, ...others];
};

/** The smallest section that has a place left; of equals, the one with more places. */
const roomiest = (rooms: readonly Room[]) =>
  rooms
    .filter(room => room.free > 0)
    .reduce<Room | null>(
      (best, room) =>
        !best || room.size < best.size || (room.size === best.size && room.free > best.free) ? room : best,
      null,
    );

/**
 * Who joins which section: the ids of the candidates by the id of their section, in the given order of the
 * sections. Whoever finds no place is in none.
 */
export function planPlacement(
  candidates: readonly PlacementCandidate[],
  sections: readonly PlacementSection[],
  { strategy, balanceGender }: PlacementOptions,
): Map<string, string[]> {
  const rooms = sections.map(({ id, capacity, enrolledCount }): Room => ({
    id,
    free: Math.max(0, capacity - enrolledCount),
    size: enrolledCount,
    placed: [],
  }));

  const spreading = strategy !== 'FILL';
  for (const { id } of spreading && balanceGender ? byGender(candidates) : candidates) {
    const room = spreading ? roomiest(rooms) : rooms.find(({ free }) => free > 0);
    if (!room) break;
    room.placed.push(id);
    room.free -= 1;
    room.size += 1;
  }
  return new Map(rooms.map(({ id, placed }) => [id, placed]));
}
