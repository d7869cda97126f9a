import type { Form } from '@/client/adapter';
import { transport } from '@/client/endpoints/transport';

export interface BusRoute {
  id: string;
  name: string;
  code: string;
  isActive: boolean;
  vehicle?: { id: string; registration: string; seats: number } | null;
  /** None where no vehicle says how many there are. */
  seatsLeft: number | null;
  /** In the order in which the bus calls in the morning. */
  stops: { id: string; name: string; sequence: number; pickupTime: string }[];
  /** In Birr; 0 where the fees hold it. */
  farePerTerm: string;
  distanceKm?: number | null;
  riders: number;
}

export interface Vehicle {
  id: string;
  registration: string;
  kind: NonNullable<Form<'createVehicle'>['kind']>;
  make?: string | null;
  seats: number;
  routes: { code: string }[];
  insuranceExpiryOn?: string | null;
  paperworkExpiringSoon: boolean;
  status: string;
}

/** A child who rides a route. */
export interface Rider {
  id: string;
  student: { id: string; fullName: string; studentNumber: string };
  stop: { id: string; name: string; pickupTime: string };
  direction: NonNullable<Form<'assignTransport'>['direction']>;
}

export const TRANSPORT = ['transport'];
export const routesQuery = {
  queryKey: ['transport', 'routes'],
  queryFn: () => transport.routes<{ items: BusRoute[] }>(),
};
export const fleetQuery = {
  queryKey: ['transport', 'vehicles'],
  queryFn: () => transport.vehicles<{ items: Vehicle[] }>(),
};
export const ridersQuery = (routeId: string) => ({
  queryKey: ['transport', 'manifest', routeId],
  queryFn: () => transport.manifest<{ items: Rider[] }>(routeId),
});
