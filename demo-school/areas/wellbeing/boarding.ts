/*
 * Serves the boarding houses over HTTP: houses with their rooms and beds, out passes, the visitors
 * book, and what a family may read of a child's place. The handlers work on the one set of books
 * that boardingOf gives for the school, and change its lists and records in place. Free beds are
 * worked out from the allocations at each request, so no stored count has to be kept in step. A
 * pass moves from REQUESTED through APPROVED and DEPARTED to RETURNED, with OVERDUE as a detour,
 * and passAt guards the steps.
 */
import { randomUUID } from 'node:crypto';
import {
  allocateBedManySchema,
  allocateBedSchema,
  createHostelSchema,
  decideLeaveSchema,
  hostelLeaveSchema,
  hostelRoomSchema,
  hostelVisitSchema,
} from '@/schemas';
import { fields, find, forEachOf, refuse, type Area } from '../../area';
import { boardingOf, type Guest, type House, type Pass, type Room } from '../../data/boarding';
import { daysAfter } from '../../data/moments';
import { fullName } from '../../data/people';
import { childOf } from '../../data/pupils';

/** The boarding houses, their out passes and their visitors books. */
const boarding: Area = school => {
  const { records, now, get, post } = school;
  const books = () => boardingOf(school);
  const houseOf = (id: string) => find(books().houses, id, 'house');
  // Cuts the pupil down to an id and two names, so that nothing else of the record goes out with a
  // room, a pass or a visit.
  const pupilOf = (pupilId: string) => {
    const { id, firstName, lastName } = find(records.pupils, pupilId, 'pupil');
    return { id, firstName, lastName };
  };

  // Counts the sleepers afresh on each call: a room with 4 beds and 3 sleepers gives occupied 3
  // and bedsLeft 1.
  const describeRoom = (room: Room) => {
    const occupied = books().sleepersIn(room.id).length;
    return { ...room, occupied, bedsLeft: room.beds - occupied };
  };
  const describe = (house: House) => {
    const rooms = books().roomsOf(house.id).map(describeRoom);
    // Adds up one figure over the described rooms. Rooms of 4 and 6 beds with 3 and 6 taken give
    // capacity 10, occupied 9 and bedsLeft 1; a house without rooms gets 0 for each.
    const sum = (of: 'beds' | 'occupied' | 'bedsLeft') => rooms.reduce((all, room) => all + room[of], 0);
    return { ...house, rooms, capacity: sum('beds'), occupied: sum('occupied'), bedsLeft: sum('bedsLeft') };
  };

  get('/wellbeing/hostels', { can: 'hostel:view' }, () => ({ items: books().houses.map(describe) }));
  get('/wellbeing/hostels/:id', { can: 'hostel:view' }, ({ params }) => {
    const house = describe(houseOf(params.id));
    // The id of the bed record goes out as allocationId, and is what the release route expects as
    // its :id.
    const residentsOf = (roomId: string) =>
      books()
        .sleepersIn(roomId)
        .map(({ id, pupilId, bedNumber, startsOn }) => ({
          allocationId: id,
          student: pupilOf(pupilId),
          bedNumber,
          startsOn,
        }));
    return { ...house, rooms: house.rooms.map(room => ({ ...room, residents: residentsOf(room.id) })) };
  });
  post('/wellbeing/hostels', { can: 'hostel:create', body: createHostelSchema }, ({ body }) => {
    const { name, kind, phone, feePerTerm } = body;
    // The comparison is exact, so a different spelling or case counts as another name. Nothing
    // returns after refuse, here or below: the handlers count on it to throw.
    if (books().houses.some(house => house.name === name)) refuse('CONFLICT', `There is a ${name} already.`);
    const house: House = { id: randomUUID(), name, kind, phone: phone ?? null, feePerTerm };
    books().houses.push(house);
    return describe(house);
  });
  post(
    '/wellbeing/hostels/:id/rooms',
    { can: 'hostel:update', body: hostelRoomSchema },
    ({ params, body }) => {
      const { id: houseId } = houseOf(params.id);
      const { number, floor, kind, beds } = body;
      // A room number has to be unique within its own house only; two houses may each have a room
      // 1.
      if (
        books()
          .roomsOf(houseId)
          .some(room => room.number === number)
      ) {
        refuse('CONFLICT', `There is a room ${number} already.`);
      }
      const room: Room = { id: randomUUID(), houseId, number, floor: floor ?? null, kind, beds };
      books().rooms.push(room);
      return describeRoom(room);
    },
  );

  post(
    '/wellbeing/hostels/allocations',
    { can: 'hostel:update', body: allocateBedSchema },
    ({ body: { studentId, roomId, bedNumber = null, startsOn } }) => {
      // Nothing about free beds is checked at this point. The room, the pupil and the bed number,
      // null where none was asked for, go to give as they are.
      const room = find(books().rooms, roomId, 'room');
      books().give(room, find(records.pupils, studentId, 'pupil'), { id: randomUUID(), bedNumber, startsOn });
    },
  );
  post(
    '/wellbeing/hostels/allocations/batch',
    { can: 'hostel:update', body: allocateBedManySchema },
    ({ body: { studentIds, roomId, startsOn } }) => {
      // The room is looked up once and before any pupil, so an unknown room fails the whole batch
      // before anybody is given a bed.
      const room = find(books().rooms, roomId, 'room');
      return forEachOf(
        studentIds,
        id => find(records.pupils, id, 'pupil'),
        fullName,
        pupil => books().give(room, pupil, { id: randomUUID(), bedNumber: null, startsOn }),
      );
    },
  );
  post('/wellbeing/hostels/allocations/:id/release', { can: 'hostel:update' }, ({ params }) => {
    // Looking the bed up first makes an unknown id an error; the filter alone would pass over it
    // in silence.
    const { id } = find(books().beds, params.id, 'bed');
    // This puts a new array in the books, so a reference to the old beds list taken earlier would
    // go stale.
    books().beds = books().beds.filter(bed => bed.id !== id);
  });

  const ORDER = ['OVERDUE', 'DEPARTED', 'REQUESTED', 'APPROVED'];
  // A status outside ORDER, such as RETURNED, ranks 4 and sorts behind the four that are listed.
  const rank = ({ status }: Pass) => (ORDER.includes(status) ? ORDER.indexOf(status) : ORDER.length);
  const describePass = ({ pupilId, houseId, ...pass }: Pass) => {
    const { id, name } = houseOf(houseId);
    return { ...pass, student: pupilOf(pupilId), hostel: { id, name } };
  };
  // The list is copied because sort works in place and would reorder the stored passes. Passes of
  // equal rank keep the order in which they were asked for.
  get('/wellbeing/hostels/leave/requests', { can: 'hostel:view' }, () => ({
    items: [...books().passes].sort((a, b) => rank(a) - rank(b)).map(describePass),
  }));
  post(
    '/wellbeing/hostels/:id/leave',
    { can: 'hostel:create', body: hostelLeaveSchema },
    ({ params, body: { studentId, collectedBy = null, ...body } }) => {
      const house = houseOf(params.id);
      // Coming back on the day of leaving is allowed; only an earlier day is refused.
      if (body.returnsOn < body.leavesOn)
        refuse('VALIDATION_FAILED', 'They cannot be back before they leave.');
      // Houses are compared as objects, so placeOf has to hand back the very object in the houses
      // list, not a copy. A pupil without a bed gives undefined and is refused as well.
      if (books().placeOf(studentId)?.house !== house) {
        refuse(
          'CONFLICT',
          `${fullName(find(records.pupils, studentId, 'pupil'))} does not board in ${house.name}.`,
        );
      }
      const pass: Pass = {
        id: randomUUID(),
        ...{ pupilId: studentId, houseId: house.id, collectedBy, status: 'REQUESTED' },
        ...body,
        ...{ departedAt: null, returnedAt: null },
      };
      books().passes.push(pass);
      return describePass(pass);
    },
  );
  /** The pass, while it is at a point from which this step leads on. */
  const passAt = (id: string, ...statuses: string[]) => {
    // Gives back the stored pass itself, so what the callers assign to it is kept in the books.
    // The status is checked before they touch it, which stops a step from being taken twice.
    const pass = find(books().passes, id, 'out pass');
    return statuses.includes(pass.status)
      ? pass
      : refuse('CONFLICT', `Somebody has changed this pass: it is ${pass.status.toLowerCase()}.`);
  };
  post(
    '/wellbeing/hostels/leave/:id/decide',
    { can: 'hostel:approve', body: decideLeaveSchema },
    ({ params, body }) => {
      // Only a pass that is still REQUESTED can be decided, so a decision cannot be replaced by a
      // second one. Of the outcomes, APPROVED is the one that the next step accepts.
      passAt(params.id, 'REQUESTED').status = body.status;
    },
  );
  post('/wellbeing/hostels/leave/:id/out', { can: 'hostel:update' }, ({ params }) => {
    Object.assign(passAt(params.id, 'APPROVED'), { status: 'DEPARTED', departedAt: now().toISOString() });
  });
  post('/wellbeing/hostels/leave/:id/in', { can: 'hostel:update' }, ({ params }) => {
    // OVERDUE has to be accepted too, or a pupil who was marked late could never be signed in
    // again.
    const pass = passAt(params.id, 'DEPARTED', 'OVERDUE');
    Object.assign(pass, { status: 'RETURNED', returnedAt: now().toISOString() });
  });
  post('/wellbeing/hostels/leave/mark-overdue', { can: 'hostel:update' }, () => {
    // The day of return itself is not late: a pass due on 24 November is left alone that day and
    // marked from the 25th. A second run on the same day does not count it again, since its status
    // is no longer DEPARTED.
    const late = books().passes.filter(
      ({ status, returnsOn }) => status === 'DEPARTED' && returnsOn < daysAfter(now(), 0),
    );
    for (const pass of late) pass.status = 'OVERDUE';
    return { marked: late.length };
  });

  const describeGuest = ({ pupilId, houseId: _, ...guest }: Guest) => ({
    ...guest,
    student: pupilOf(pupilId),
  });
  get(
    '/wellbeing/hostels/:id/visits',
    { query: fields('openOnly'), can: 'hostel:view' },
    ({ params, query }) => {
      // filter makes a new array, so the sort further down leaves the visitors book in its own
      // order.
      const guests = books().guests.filter(({ houseId }) => houseId === houseOf(params.id).id);
      const inside = guests.filter(({ leftAt }) => !leftAt);
      // stillInside counts every open visit to the house, whether or not openOnly narrows the
      // items. The query value arrives as text, hence the comparison with 'true'. The latest
      // arrival comes first.
      return {
        items: (query.openOnly === 'true' ? inside : guests)
          .sort((a, b) => (a.arrivedAt > b.arrivedAt ? -1 : 1))
          .map(describeGuest),
        stillInside: inside.length,
      };
    },
  );
  post(
    '/wellbeing/hostels/:id/visits',
    { can: 'hostel:update', body: hostelVisitSchema },
    ({ params, body }) => {
      // The arrival time is taken from the school's clock, not from the request, and a null leftAt
      // is what marks the visitor as inside.
      const guest: Guest = {
        id: randomUUID(),
        pupilId: find(records.pupils, body.studentId, 'pupil').id,
        houseId: houseOf(params.id).id,
        visitorName: body.visitorName,
        relationship: body.relationship ?? null,
        arrivedAt: now().toISOString(),
        leftAt: null,
      };
      books().guests.push(guest);
      return describeGuest(guest);
    },
  );
  post('/wellbeing/hostels/visits/:id/out', { can: 'hostel:update' }, ({ params }) => {
    const guest = find(books().guests, params.id, 'visitor');
    // Without this check, a second sign-out would overwrite the time at which the visitor really
    // left.
    if (guest.leftAt) refuse('CONFLICT', 'They have been signed out already.');
    guest.leftAt = now().toISOString();
  });

  get('/wellbeing/hostels/my/:id', ({ account, params }) => {
    // The route names no permission of its own, so what an account may read here rests on childOf,
    // which gets the account along with the id.
    const place = books().placeOf(childOf(records, account, params.id).id);
    // A child who does not board is an ordinary case, answered with an empty object and not with
    // an error.
    if (!place) return {};
    const { bed, room, house } = place;
    return {
      arrangement: {
        hostel: { name: house.name, phone: house.phone },
        room: { number: room.number },
        bedNumber: bed.bedNumber,
      },
    };
  });
};

export default boarding;
