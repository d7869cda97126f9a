/*
 * Defines the request shapes for school transport: vehicles and their upkeep, routes with their
 * stops and riders, and the daily trips. Records refer to each other by id, and only the form of
 * an id is checked here, not whether the record exists. Update and bulk schemas are derived from
 * the single create ones, so a rule changed there changes in both. Amounts of money default to the
 * text '0', not to a number.
 */
import { changes, date, lazy, list, meetingTime, number, text, upTo, whole, yesNo, z } from './fields';
import { moneySchema } from './finance';
import { studentIdsSchema, uuidSchema } from './shared';

/**
 * May be left out or null; a reading that is given must be a whole number, zero or more.
 */
const odometer = lazy(() => z.int().min(0).nullish());

// Vehicles.

export const createVehicleSchema = lazy(() =>
  z.object({
    registration: text(2, 30),
    fleetNumber: upTo(20).optional(),
    make: upTo(60).optional(),
    model: upTo(60).optional(),
    year: whole(1950, 2200).nullish(),
    kind: z.enum(['BUS', 'MINIBUS', 'VAN', 'CAR']).default('BUS'),
    seats: whole(1, 120),
    driverUserId: uuidSchema.nullish(),
    attendantUserId: uuidSchema.nullish(),
    insurancePolicy: upTo(60).optional(),
    insuranceExpiryOn: date.optional(),
    roadworthyExpiryOn: date.optional(),
    odometerKm: whole(0, 9_999_999).nullish(),
    notes: upTo(2000).optional(),
  }),
);
/**
 * Status can be set only by an update: the create schema has no such field and drops one that is
 * sent.
 */
export const updateVehicleSchema = lazy(() =>
  changes(createVehicleSchema).extend({ status: z.enum(['ACTIVE', 'MAINTENANCE', 'RETIRED']).optional() }),
);

/**
 * The next service may be due by date, by distance, by both or by neither, as the two fields are
 * independent.
 */
export const vehicleMaintenanceSchema = lazy(() =>
  z.object({
    kind: z.enum(['SERVICE', 'REPAIR', 'INSPECTION', 'TYRES', 'INSURANCE', 'OTHER']).default('SERVICE'),
    performedOn: date,
    odometerKm: odometer,
    cost: moneySchema.default('0'),
    garage: upTo(160).optional(),
    description: text(3, 2000),
    nextDueOn: date.optional(),
    nextDueKm: odometer,
    invoiceFileId: uuidSchema.nullish(),
  }),
);

// Routes and who rides them.

export const routeStopSchema = lazy(() =>
  z.object({
    name: text(1, 160),
    landmark: upTo(200).optional(),
    sequence: whole(0, 200),
    pickupTime: meetingTime,
    dropTime: meetingTime.optional(),
    latitude: number(-90, 90).nullish(),
    longitude: number(-180, 180).nullish(),
  }),
);

/**
 * Stops travel inside the route; leaving them out gives an empty list, so a route can be created
 * before its stops are known.
 */
export const createRouteSchema = lazy(() =>
  z.object({
    name: text(1, 120),
    code: text(1, 20),
    vehicleId: uuidSchema.nullish(),
    farePerTerm: moneySchema.default('0'),
    distanceKm: number(0, 9999).nullish(),
    notes: upTo(2000).optional(),
    stops: list(routeStopSchema, 0, 60).default([]),
  }),
);
/**
 * Stops that are not sent stay missing here instead of becoming an empty list, so a change of name
 * cannot be mistaken for removing them.
 */
export const updateRouteSchema = lazy(() =>
  changes(createRouteSchema).extend({ isActive: yesNo.optional() }),
);

export const assignTransportSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    routeId: uuidSchema,
    stopId: uuidSchema,
    academicYearId: uuidSchema,
    direction: z.enum(['BOTH', 'PICKUP_ONLY', 'DROP_ONLY']).default('BOTH'),
    startsOn: date,
    endsOn: date.optional(),
    notes: upTo(1000).optional(),
  }),
);
/**
 * One route, stop, direction and set of dates applies to all the students listed; whoever needs
 * another stop needs a separate request.
 */
export const assignTransportManySchema = lazy(() =>
  assignTransportSchema.omit({ studentId: true }).extend({ studentIds: studentIdsSchema(200) }),
);

// The daily runs.

export const startTripSchema = lazy(() =>
  z.object({
    routeId: uuidSchema,
    runOn: date,
    leg: z.enum(['MORNING', 'AFTERNOON']),
    vehicleId: uuidSchema.nullish(),
    driverUserId: uuidSchema.nullish(),
    attendantUserId: uuidSchema.nullish(),
    startOdometerKm: odometer,
  }),
);

/**
 * The stop is required for ABSENT as well, not only for getting on or off.
 */
export const recordBoardingSchema = lazy(() =>
  z.object({
    studentId: uuidSchema,
    stopId: uuidSchema,
    event: z.enum(['BOARDED', 'ALIGHTED', 'ABSENT']),
    note: upTo(500).optional(),
  }),
);

/**
 * The start reading is sent when the trip starts and is not part of this body, so the two readings
 * cannot be compared here.
 */
export const endTripSchema = lazy(() =>
  z.object({ endOdometerKm: odometer, incidentNote: upTo(2000).optional() }),
);
