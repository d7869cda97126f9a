import type { HostelLeave, HostelVisit } from '@/client/endpoints/wellbeing';
import { refuse, type School } from '../area';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';
import type { Pupil } from './pupils';

export interface House {
  id: string;
  name: string;
  kind: 'BOYS' | 'GIRLS' | 'MIXED';
  phone: string | null;
  feePerTerm: string;
}

export interface Room {
  id: string;
  houseId: string;
  number: string;
  floor: string | null;
  kind: 'DORMITORY' | 'SHARED' | 'SINGLE';
  beds: number;
}

/** Who sleeps where. */
export interface Bed {
  id: string;
  roomId: string;
  pupilId: string;
  bedNumber: string | null;
  startsOn: string;
}

export interface Pass extends Omit<HostelLeave, 'student' | 'hostel'> {
  pupilId: string;
  houseId: string;
}

export interface Guest extends Omit<HostelVisit, 'student'> {
  pupilId: string;
  houseId: string;
}

/** The boarding houses: their beds, who is away, and who came to see somebody. */
export class BoardingBooks {
  readonly houses: House[] = [];
  readonly rooms: Room[] = [];
  beds: Bed[] = [];
  readonly passes: Pass[] = [];
  readonly guests: Guest[] = [];

  roomsOf = (houseId: string) => this.rooms.filter(room => room.houseId === houseId);
  sleepersIn = (roomId: string) => this.beds.filter(bed => bed.roomId === roomId);
  /** Where a pupil sleeps; none for a day pupil. */
  placeOf(pupilId: string) {
    const bed = this.beds.find(each => each.pupilId === pupilId);
    if (!bed) return undefined;
    const room = this.rooms.find(({ id }) => id === bed.roomId)!;
    return { bed, room, house: this.houses.find(({ id }) => id === room.houseId)! };
  }

  /** Gives a pupil a bed, or says why not: a bed holds one child, and a child has one bed. */
  give(room: Room, { id: pupilId, gender }: Pupil, bed: Pick<Bed, 'id' | 'bedNumber' | 'startsOn'>) {
    const house = this.houses.find(({ id }) => id === room.houseId)!;
    const before = this.placeOf(pupilId);
    if (before) refuse('CONFLICT', `Has a bed in ${before.house.name}, room ${before.room.number}.`);
    if (house.kind === (gender === 'MALE' ? 'GIRLS' : 'BOYS')) {
      refuse('CONFLICT', `${house.name} is for ${house.kind.toLowerCase()}.`);
    }
    const sleepers = this.sleepersIn(room.id);
    if (sleepers.length >= room.beds) refuse('CONFLICT', `Room ${room.number} is full.`);
    if (bed.bedNumber && sleepers.some(({ bedNumber }) => bedNumber === bed.bedNumber)) {
      refuse('CONFLICT', `Bed ${bed.bedNumber} is taken.`);
    }
    this.beds.push({ ...bed, roomId: room.id, pupilId });
  }
}

const HOUSES: readonly (Pick<House, 'name' | 'kind'> & {
  rooms: readonly [number: string, floor: string | null, kind: Room['kind'], beds: number, taken: number][];
})[] = [
  {
    name: 'Entoto House',
    kind: 'BOYS',
    rooms: [
      ['12', '1', 'SHARED', 4, 4],
      ['13', '1', 'SHARED', 4, 3],
      ['14', '2', 'DORMITORY', 10, 8],
    ],
  },
  {
    name: 'Zuqualla House',
    kind: 'GIRLS',
    rooms: [
      ['1', null, 'SHARED', 4, 4],
      ['2', null, 'SHARED', 4, 4],
      ['3', null, 'SINGLE', 1, 1],
    ],
  },
  { name: 'Wenchi House', kind: 'MIXED', rooms: [] },
];

export const boardingOf = perSchool((school: School) => {
  const { records, now } = school;
  const books = new BoardingBooks();
  const { phone } = records.staff.find(({ jobTitle }) => jobTitle === 'Hostel warden')!;
  const older = records.pupils.slice(460, 600).filter(({ status }) => status === 'ACTIVE');
  const waiting = { MALE: older.filter(isBoy), FEMALE: older.filter(pupil => !isBoy(pupil)) };

  for (const { rooms, ...house } of HOUSES) {
    const houseId = idOf('house', house.name);
    books.houses.push({ ...house, id: houseId, phone, feePerTerm: rooms.length ? '9500' : '0' });
    for (const [number, floor, kind, beds, taken] of rooms) {
      const room: Room = { id: idOf('room', `${house.name} ${number}`), houseId, number, floor, kind, beds };
      books.rooms.push(room);
      for (let place = 1; place <= taken; place++) {
        books.give(room, waiting[house.kind === 'GIRLS' ? 'FEMALE' : 'MALE'].shift()!, {
          id: idOf('bed', `${house.name} ${number} ${place}`),
          bedNumber: kind === 'DORMITORY' ? null : String(place),
          startsOn: records.years[0].startsOn,
        });
      }
    }
  }

  const pass = (bed: number, status: string, leaves: number, returns: number, more: Partial<Pass> = {}) => {
    const { pupilId } = books.beds[bed];
    const gone = status === 'DEPARTED' || status === 'OVERDUE' || status === 'RETURNED';
    books.passes.push({
      id: idOf('out pass', `${bed} ${status}`),
      pupilId,
      houseId: books.placeOf(pupilId)!.house.id,
      kind: 'WEEKEND',
      reason: 'Home for the weekend.',
      leavesOn: daysAfter(now(), leaves),
      returnsOn: daysAfter(now(), returns),
      collectedBy: null,
      status,
      departedAt: gone ? ago(now(), `${-leaves}d 16:20`) : null,
      returnedAt: status === 'RETURNED' ? ago(now(), `${-returns}d 17:45`) : null,
      ...more,
    });
  };
  pass(2, 'OVERDUE', -4, -2, { collectedBy: 'His uncle, Dawit' });
  pass(6, 'DEPARTED', -3, -1);
  pass(17, 'DEPARTED', -1, 2, {
    kind: 'FAMILY',
    reason: 'Her sister is getting married in Adama.',
    collectedBy: 'Her mother',
  });
  pass(9, 'APPROVED', 0, 1, { kind: 'MEDICAL', reason: 'An appointment with the eye doctor.' });
  pass(0, 'REQUESTED', 3, 5, { collectedBy: 'His father' });
  pass(20, 'REQUESTED', 3, 5);
  pass(11, 'REFUSED', 1, 1, { kind: 'OTHER', reason: 'A football match in town.' });
  pass(4, 'RETURNED', -9, -7);

  const guest = (
    bed: number,
    visitorName: string,
    relationship: string | null,
    came: number,
    left?: number,
  ) => {
    const { pupilId } = books.beds[bed];
    books.guests.push({
      id: idOf('guest', visitorName),
      pupilId,
      houseId: books.placeOf(pupilId)!.house.id,
      visitorName,
      relationship,
      arrivedAt: ago(now(), `${came}m`),
      leftAt: left === undefined ? null : ago(now(), `${left}m`),
    });
  };
  guest(1, 'Almaz Tesfaye', 'Mother', 25);
  guest(8, 'Girma Wolde', null, 70);
  guest(3, 'Hanna Bekele', 'Aunt', 1500, 1430);
  return books;
});

const isBoy = ({ gender }: Pupil) => gender === 'MALE';
