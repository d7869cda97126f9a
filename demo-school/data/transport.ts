/*
 * Keeps a school's vehicles, routes, riders and bus registers, and fills them with demo data.
 * TransportBooks holds the four lists and the rules for giving out seats; transportOf builds one
 * and returns it. The filling runs in a fixed order, because routes point to vehicles, rides need
 * the stops of a route, and the registers are drawn from the rides as they stand at that moment.
 * Rides placed while filling are pushed directly and do not pass through the checks in board.
 */
import { randomUUID } from 'node:crypto';
import type { Form } from '@/client/adapter';
import { refuse, type School } from '../area';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';
import { pupilsOf } from './pupils';

export interface Vehicle {
  id: string;
  registration: string;
  kind: 'BUS' | 'MINIBUS' | 'VAN' | 'CAR';
  make: string | null;
  seats: number;
  insuranceExpiryOn: string | null;
  status: 'ACTIVE' | 'MAINTENANCE' | 'RETIRED';
}

interface Stop {
  id: string;
  name: string;
  /** Its place in the morning, from 0. */
  sequence: number;
  pickupTime: string;
  dropTime: string | null;
}

export interface Route {
  id: string;
  name: string;
  code: string;
  isActive: boolean;
  /**
   * Null means that no vehicle is assigned, and then the route has no seat limit.
   */
  vehicleId: string | null;
  farePerTerm: string;
  distanceKm: number | null;
  stops: Stop[];
}

type Direction = NonNullable<Form<'assignTransport'>['direction']>;

/** A child who rides a bus, and where they get on and off. */
export interface Ride {
  id: string;
  pupilId: string;
  routeId: string;
  stopId: string;
  direction: Direction;
}

interface Boarding {
  pupilId: string;
  event: Form<'recordBoarding'>['event'];
}

/** One journey of a bus and its register. */
export interface Run {
  id: string;
  routeId: string;
  /**
   * Copied from the route when the run is made, so giving the route another vehicle later leaves
   * past registers as they were.
   */
  vehicleId: string | null;
  runOn: string;
  leg: Form<'startTrip'>['leg'];
  status: 'IN_PROGRESS' | 'COMPLETED' | 'CANCELLED';
  startedAt: string;
  incidentNote: string | null;
  /** In the order in which they were marked. */
  boardings: Boarding[];
}

/** The buses, where they go, who rides them, and their registers. */
export class TransportBooks {
  readonly vehicles: Vehicle[] = [];
  readonly routes: Route[] = [];
  /**
   * Not readonly, because the filling below replaces the whole list. Read it through the books
   * each time; a reference kept from before would miss later rides.
   */
  rides: Ride[] = [];
  readonly runs: Run[] = [];

  ridersOf = (routeId: string) => this.rides.filter(ride => ride.routeId === routeId);
  vehicleOf = ({ vehicleId }: Pick<Route, 'vehicleId'>) => this.vehicles.find(({ id }) => id === vehicleId);

  /** None where no vehicle says how many there are. */
  seatsLeft(route: Route): number | null {
    // Each rider takes a whole seat, even one who travels in one direction only. With 44 seats and
    // 17 riders, 27 are left; more riders than seats gives 0, not a negative number.
    const vehicle = this.vehicleOf(route);
    return vehicle ? Math.max(0, vehicle.seats - this.ridersOf(route.id).length) : null;
  }

  /** Gives a child a seat, or says why not. */
  board(pupilId: string, route: Route, stopId: string, direction: Direction) {
    // A child has at most one ride over all routes, so the search is not limited to the route
    // asked for. The ride found must point to an existing route, since its code is read without a
    // check.
    const ride = this.rides.find(other => other.pupilId === pupilId);
    if (ride) {
      const { code } = this.routes.find(({ id }) => id === ride.routeId)!;
      refuse('CONFLICT', `Rides ${code} already.`);
    }
    // Only an exact 0 refuses. Null, for a route without a vehicle, lets the child on. The push
    // below relies on refuse not returning.
    if (this.seatsLeft(route) === 0) refuse('CONFLICT', 'Every seat is taken.');
    this.rides.push({ id: randomUUID(), pupilId, routeId: route.id, stopId, direction });
  }
}

type Place = readonly [name: string, pickupTime: string, dropTime: string];

/**
 * The order matters: the filling picks the buses by position. Each vehicle is a plate from
 * VEHICLES, and from names the section whose first pupils become the riders.
 */
const ROUTES: readonly (Pick<Route, 'name' | 'code'> &
  Partial<Route> & { vehicle?: string; places: readonly Place[]; from: string; riders: number })[] = [
  {
    name: 'Bus 1, Megenagna – Gerji',
    code: 'R1',
    vehicle: '3-A48213',
    farePerTerm: '2400',
    distanceKm: 11,
    places: [
      ['Megenagna roundabout', '06:45', '15:40'],
      ['Lem Hotel', '06:55', '15:30'],
      ['Gerji Mebrat Hail', '07:10', '15:15'],
    ],
    from: '2A',
    riders: 17,
  },
  {
    name: 'Bus 2, Sarbet – Kazanchis',
    code: 'R2',
    vehicle: '3-B10977',
    farePerTerm: '2100',
    places: [
      ['Sarbet, Adams Pavilion', '06:50', '15:35'],
      ['Kazanchis, Elilly Hotel', '07:15', '15:10'],
    ],
    from: '5A',
    riders: 12,
  },
  {
    name: 'Bus 3, Bole – CMC',
    code: 'R3',
    vehicle: '3-A77120',
    farePerTerm: '2400',
    distanceKm: 9.5,
    places: [
      ['CMC, St Michael', '06:50', '15:25'],
      ['Edna Mall', '07:10', '15:05'],
      ['Bole Medhanialem', '07:20', '14:55'],
    ],
    from: '7A',
    riders: 9,
  },
  { name: 'Saturday sports', code: 'SAT', isActive: false, places: [], from: '1A', riders: 0 },
];

/** By plate: what it is, its seats, and in how many days its insurance runs out. */
const VEHICLES: readonly [
  string,
  Vehicle['kind'],
  string | null,
  number,
  number | null,
  Vehicle['status'],
][] = [
  ['3-A48213', 'BUS', 'Isuzu', 44, 190, 'ACTIVE'],
  ['3-B10977', 'MINIBUS', 'Toyota', 12, 12, 'ACTIVE'],
  ['3-A77120', 'BUS', 'Higer', 30, 75, 'ACTIVE'],
  ['3-C00415', 'VAN', null, 8, null, 'MAINTENANCE'],
];

/**
 * Ids come from idOf with plates, codes and names, so a route can work out the id of its vehicle
 * from the plate alone, without looking it up.
 */
export const transportOf = perSchool(({ records, now }: School) => {
  const books = new TransportBooks();
  for (const [registration, kind, make, seats, insuredFor, status] of VEHICLES) {
    books.vehicles.push({
      id: idOf('vehicle', registration),
      registration,
      kind,
      make,
      seats,
      insuranceExpiryOn: insuredFor === null ? null : daysAfter(now(), insuredFor),
      status,
    });
  }

  // Riders are dealt round the stops in turn: with 3 stops, place 4 waits at stop 4 % 3 = 1. The
  // route must have a stop; the one without stops has 0 riders, so this is not reached for it.
  const ride = (pupilId: string, { id, code, stops }: Route, stop: number, direction: Direction = 'BOTH') =>
    books.rides.push({
      id: idOf('ride', `${code} ${pupilId}`),
      pupilId,
      routeId: id,
      stopId: stops[stop % stops.length].id,
      direction,
    });
  for (const { vehicle, places, from, riders, ...route } of ROUTES) {
    // Defaults stand before the spread so that a row can override them, and the derived id,
    // vehicle and stops stand after it. The fields taken out in the loop head do not end up on the
    // route.
    const added: Route = {
      isActive: true,
      farePerTerm: '0',
      distanceKm: null,
      ...route,
      id: idOf('route', route.code),
      vehicleId: vehicle ? idOf('vehicle', vehicle) : null,
      stops: places.map(([name, pickupTime, dropTime], sequence) => ({
        id: idOf('stop', name),
        name,
        sequence,
        pickupTime,
        dropTime,
      })),
    };
    books.routes.push(added);
    const section = records.sections.find(({ name }) => name === from)!;
    // The fifth pupil rides only in the morning and the eighth only in the afternoon, so that each
    // direction occurs. A section with fewer pupils than riders simply fills fewer seats.
    pupilsOf(records, section.id)
      .slice(0, riders)
      .forEach(({ id }, place) =>
        ride(id, added, place, place === 4 ? 'PICKUP_ONLY' : place === 7 ? 'DROP_ONLY' : 'BOTH'),
      );
  }

  // Two children of the family that people sign in as wait at Edna Mall; the third boards at the school.
  const bus3 = books.routes[2];
  const [first] = records.pupils;
  const family = records.pupils.filter(({ guardianIds }) => guardianIds[0] === first.guardianIds[0]);
  // The family's earlier rides go first, on whichever bus they were. Otherwise a child could have
  // two rides, while board expects one at most.
  books.rides = books.rides.filter(({ pupilId }) => !family.some(({ id }) => id === pupilId));
  for (const child of family.slice(0, 2)) ride(child.id, bus3, 1);

  // The id joins route, day and leg, so a second run with the same three would get the same key.
  // Values in more come last and replace the defaults, as IN_PROGRESS does for the bus still out.
  const run = (route: Route, runOn: string, more: Pick<Run, 'leg' | 'startedAt'> & Partial<Run>) =>
    books.runs.push({
      id: idOf('run', `${route.code} ${runOn} ${more.leg}`),
      routeId: route.id,
      vehicleId: route.vehicleId,
      runOn,
      status: 'COMPLETED',
      incidentNote: null,
      boardings: [],
      ...more,
    });
  const today = daysAfter(now(), 0);
  const [bus1, bus2] = books.routes;
  // For morning runs: children who only ride home are dropped before places are counted. The
  // fourth of those left is marked absent; the others get a pair of entries, on and off.
  const carried = (route: Route): Boarding[] =>
    books
      .ridersOf(route.id)
      .filter(({ direction }) => direction !== 'DROP_ONLY')
      .flatMap(({ pupilId }, place): Boarding[] =>
        place === 3
          ? [{ pupilId, event: 'ABSENT' }]
          : [
              { pupilId, event: 'BOARDED' },
              { pupilId, event: 'ALIGHTED' },
            ],
      );
  run(bus1, today, { leg: 'MORNING', startedAt: ago(now(), '0d 06:41'), boardings: carried(bus1) });
  run(bus2, today, {
    leg: 'MORNING',
    startedAt: ago(now(), '0d 06:48'),
    boardings: carried(bus2),
    incidentNote: 'A flat tyre at Kazanchis; twelve minutes late.',
  });
  // Still out: some have got on, nobody has got off.
  run(bus3, today, {
    leg: 'MORNING',
    status: 'IN_PROGRESS',
    startedAt: ago(now(), '0d 06:46'),
    boardings: books
      .ridersOf(bus3.id)
      .slice(0, 3)
      .map(({ pupilId }) => ({ pupilId, event: 'BOARDED' })),
  });
  // Yesterday's run keeps the default empty register.
  run(bus1, daysAfter(now(), -1), { leg: 'AFTERNOON', startedAt: ago(now(), '1d 14:58') });
  return books;
});
