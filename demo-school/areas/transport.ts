/*
 * Keeps the school's transport: vehicles, routes with their stops, the pupils who ride, and the
 * runs with their boarding marks. Handlers get the shared state from transportOf through books()
 * and change its lists in place. The describe helpers turn stored ids into the names and counts a
 * client sees. A run starts IN_PROGRESS and takes marks through openRun until it is ended, after
 * which further marks are refused.
 */
import { randomUUID } from 'node:crypto';
import {
  assignTransportManySchema,
  createRouteSchema,
  createVehicleSchema,
  endTripSchema,
  recordBoardingSchema,
  startTripSchema,
} from '@/schemas';
import { fields, find, forEachOf, refuse, type Area } from '../area';
import { daysAfter } from '../data/moments';
import { fullName } from '../data/people';
import { childOf } from '../data/pupils';
import { transportOf, type Ride, type Route, type Run, type Vehicle } from '../data/transport';

/** The school's buses: the office's side, the registers kept on board, and what a family is told. */
const transport: Area = school => {
  const { records, now, get, post, remove } = school;
  // Asked again at each use. Removing a rider assigns a new list to rides on what this returns, so
  // transportOf has to give the same object each time for the change to last.
  const books = () => transportOf(school);
  const routeOf = (id: string) => find(books().routes, id, 'route');
  const runOf = (id: string) => find(books().runs, id, 'run');

  // The vehicle's id is taken out of the route so that the answer shows the vehicle itself, then
  // put back for seatsLeft, which gets the complete route. A route without a vehicle carries the
  // empty result of the lookup.
  const describeRoute = ({ vehicleId, ...route }: Route) => {
    const vehicle = books().vehicleOf({ vehicleId });
    return {
      ...route,
      vehicle: vehicle && { id: vehicle.id, registration: vehicle.registration, seats: vehicle.seats },
      seatsLeft: books().seatsLeft({ vehicleId, ...route }),
      riders: books().ridersOf(route.id).length,
    };
  };
  // The paperwork flag compares dates as text and is true up to and including the day 31 days
  // ahead, so insurance that has already run out is flagged too. A vehicle with no date on record
  // gets false.
  const describeVehicle = (vehicle: Vehicle) => ({
    ...vehicle,
    routes: books()
      .routes.filter(({ vehicleId }) => vehicleId === vehicle.id)
      .map(({ id, code }) => ({ id, code })),
    paperworkExpiringSoon: !!vehicle.insuranceExpiryOn && vehicle.insuranceExpiryOn <= daysAfter(now(), 31),
  });
  // A ride holds only ids, so the pupil and the stop are looked up each time. The stop is searched
  // on the ride's own route and has to stay there as long as a ride names it.
  const describeRide = ({ id, pupilId, routeId, stopId, direction }: Ride) => {
    const pupil = find(records.pupils, pupilId);
    const { name, pickupTime } = find(routeOf(routeId).stops, stopId);
    return {
      id,
      student: { id: pupilId, fullName: fullName(pupil), studentNumber: pupil.studentNumber },
      stop: { id: stopId, name, pickupTime },
      direction,
    };
  };

  get('/transport/vehicles', { query: fields('status'), can: ['transport:view', 'FULL'] }, () => ({
    items: books().vehicles.map(describeVehicle),
  }));
  post(
    '/transport/vehicles',
    { can: ['transport:create', 'FULL'], body: createVehicleSchema },
    ({ body: { registration, kind, make = null, seats, insuranceExpiryOn = null } }) => {
      const { vehicles } = books();
      // Registrations are unique in the fleet and are compared as exact text.
      if (vehicles.some(other => other.registration === registration)) {
        refuse('CONFLICT', `${registration} is in the fleet already.`);
      }
      vehicles.push({
        id: randomUUID(),
        registration,
        kind,
        make,
        seats,
        insuranceExpiryOn,
        status: 'ACTIVE',
      });
      // Reads back the vehicle just pushed, so the list cannot be empty here.
      return describeVehicle(vehicles.at(-1)!);
    },
  );

  // Without activeOnly, routes that are no longer active are listed as well.
  get('/transport/routes', { query: fields('activeOnly'), can: ['transport:view', 'FULL'] }, ({ query }) => ({
    items: books()
      .routes.filter(({ isActive }) => isActive || !query.activeOnly)
      .map(describeRoute),
  }));
  post(
    '/transport/routes',
    { can: ['transport:create', 'FULL'], body: createRouteSchema },
    ({ body: { name, code, vehicleId = null, farePerTerm, distanceKm = null, stops } }) => {
      const { routes } = books();
      if (routes.some(other => other.code === code)) refuse('CONFLICT', `${code} is another route’s code.`);
      // Each stop gets its id here, set after the spread so that it wins over one in the body.
      // Rides refer to stops by this id. A stop without a dropTime keeps null.
      routes.push({
        id: randomUUID(),
        name,
        code,
        isActive: true,
        vehicleId,
        farePerTerm,
        distanceKm,
        stops: stops.map(({ dropTime = null, ...stop }) => ({ ...stop, id: randomUUID(), dropTime })),
      });
      return describeRoute(routes.at(-1)!);
    },
  );
  get('/transport/routes/:id/manifest', { can: ['transport:view', 'FULL'] }, ({ params }) => ({
    items: books().ridersOf(routeOf(params.id).id).map(describeRide),
  }));

  post(
    '/transport/assignments/batch',
    { can: ['transport:update', 'FULL'], body: assignTransportManySchema },
    ({ body: { studentIds, routeId, stopId, direction } }) => {
      // Route and stop are settled once before the pupils are taken in turn, so a wrong one
      // refuses the whole batch before anybody is on board. The stop found is not used further;
      // the lookup only proves that it belongs to this route.
      const route = routeOf(routeId);
      find(route.stops, stopId, 'stop');
      return forEachOf(
        studentIds,
        id => find(records.pupils, id, 'pupil'),
        fullName,
        ({ id }) => books().board(id, route, stopId, direction),
      );
    },
  );
  remove('/transport/assignments/:id', { can: ['transport:update', 'FULL'] }, ({ params }) => {
    // The lookup comes first because the filter alone would pass over an unknown id in silence.
    const { id } = find(books().rides, params.id, 'rider');
    books().rides = books().rides.filter(ride => ride.id !== id);
  });

  get('/transport/my/:id', ({ account, params }) => {
    // The id in the path goes to childOf together with the account, and only the child it gives
    // back is used to find a ride.
    const child = childOf(records, account, params.id);
    const ride = books().rides.find(({ pupilId }) => pupilId === child.id);
    // A child who does not use the bus is an ordinary case, so the answer is empty and not a
    // refusal.
    if (!ride) return {};
    const { name, stops } = routeOf(ride.routeId);
    // The times follow the direction: a DROP_ONLY child gets no pickup time, a PICKUP_ONLY child
    // no drop time, and with another direction both are shown.
    const stop = find(stops, ride.stopId);
    return {
      arrangement: {
        route: { name },
        stop: {
          name: stop.name,
          pickupTime: ride.direction === 'DROP_ONLY' ? null : stop.pickupTime,
          dropTime: ride.direction === 'PICKUP_ONLY' ? null : stop.dropTime,
        },
      },
    };
  });

  /** The last mark of a child counts. */
  const describeRun = ({ routeId, vehicleId, boardings, ...run }: Run) => {
    // Later entries overwrite earlier ones in the Map. With the marks A ABSENT, B ABSENT, A
    // ALIGHTED, the result is ALIGHTED for A and ABSENT for B, which counts as 1 boarded, 1
    // alighted and 1 absent. Boarded means not absent, so a child who got off is in both of the
    // first two counts.
    const marks = [...new Map(boardings.map(({ pupilId, event }) => [pupilId, event])).values()];
    const vehicle = books().vehicleOf({ vehicleId });
    return {
      ...run,
      route: { id: routeId, name: routeOf(routeId).name },
      vehicle: vehicle && { registration: vehicle.registration },
      counts: {
        boarded: marks.filter(mark => mark !== 'ABSENT').length,
        alighted: marks.filter(mark => mark === 'ALIGHTED').length,
        absent: marks.filter(mark => mark === 'ABSENT').length,
      },
    };
  };
  const openRun = (id: string) => {
    const run = runOf(id);
    return run.status === 'IN_PROGRESS' ? run : refuse('CONFLICT', 'This run has ended.');
  };

  get(
    '/transport/trips',
    { query: fields('runOn', 'routeId'), can: ['transport:view', 'FULL'] },
    ({ query }) => ({
      items: books()
        .runs.filter(({ runOn }) => !query.runOn || runOn === query.runOn)
        .filter(({ routeId }) => !query.routeId || routeId === query.routeId)
        .map(describeRun),
    }),
  );
  get('/transport/trips/:id', { can: ['transport:view', 'FULL'] }, ({ params }) => {
    const run = runOf(params.id);
    // The detail lists each mark in the order it was made, while the counts beside it use only the
    // last mark of each child.
    return {
      ...describeRun(run),
      boardings: run.boardings.map(({ pupilId, event }) => ({ student: { id: pupilId }, event })),
    };
  });
  post(
    '/transport/trips',
    { can: ['transport:update', 'FULL'], body: startTripSchema },
    ({ body: { routeId, runOn, leg, vehicleId = null } }) => {
      const { runs } = books();
      // A route has one run for each day and leg. The status is not compared, so a run that has
      // ended blocks a second start as well.
      if (runs.some(run => run.routeId === routeId && run.runOn === runOn && run.leg === leg)) {
        refuse('CONFLICT', 'This run has been started already.');
      }
      // The route is looked up while the record is being built, so an unknown one is refused
      // before anything is added.
      runs.push({
        id: randomUUID(),
        routeId: routeOf(routeId).id,
        vehicleId,
        runOn,
        leg,
        status: 'IN_PROGRESS',
        startedAt: now().toISOString(),
        incidentNote: null,
        boardings: [],
      });
      return describeRun(runs.at(-1)!);
    },
  );
  post(
    '/transport/trips/:id/boardings',
    { can: ['transport:update', 'FULL'], body: recordBoardingSchema },
    ({ params, body: { studentId, event } }) => {
      // Marks are only ever added, so a wrong one is put right by sending another. The run is
      // checked before the pupil is looked up.
      openRun(params.id).boardings.push({ pupilId: find(records.pupils, studentId, 'pupil').id, event });
    },
  );
  post(
    '/transport/trips/:id/end',
    { can: ['transport:update', 'FULL'], body: endTripSchema },
    ({ params, body: { incidentNote = null } }) => {
      // Ending also closes the way to this route, since openRun then refuses, so the incident note
      // has to come with this call.
      Object.assign(openRun(params.id), { status: 'COMPLETED', incidentNote });
    },
  );
};

export default transport;
