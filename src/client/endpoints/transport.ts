/*
 * Sends the requests for vehicles, routes, the riders assigned to them and the daily trips, each
 * method making one call under "/transport". A trip runs through three of them: startTrip creates
 * it, then recordBoarding and endTrip address it by its id, which the caller has to keep.
 */
import { api, path, type Form, type Query } from '../adapter';

/** Vehicles, routes, riders and the daily runs. */
export const transport = {
  vehicles: <T>(status?: string) => api.get<T>('/transport/vehicles', { query: { status } }),
  createVehicle: <T>(body: Form<'createVehicle'>) => api.post<T>('/transport/vehicles', body),
  updateVehicle: <T>(id: string, body: Form<'updateVehicle'>) =>
    api.patch<T>(path`/transport/vehicles/${id}`, body),
  maintenance: <T>(id: string) => api.get<T>(path`/transport/vehicles/${id}/maintenance`),
  recordMaintenance: <T>(id: string, body: Form<'vehicleMaintenance'>) =>
    api.post<T>(path`/transport/vehicles/${id}/maintenance`, body),

  // Only true is ever sent: false becomes undefined, so routes(false) and routes() make the same
  // request.
  routes: <T>(activeOnly?: boolean) =>
    api.get<T>('/transport/routes', { query: { activeOnly: activeOnly || undefined } }),
  createRoute: <T>(body: Form<'createRoute'>) => api.post<T>('/transport/routes', body),
  updateRoute: <T>(id: string, body: Form<'updateRoute'>) =>
    api.patch<T>(path`/transport/routes/${id}`, body),
  manifest: <T>(id: string) => api.get<T>(path`/transport/routes/${id}/manifest`),

  // Has an address and a form of its own, so a batch is one request and not a loop over assign.
  assignMany: <T>(body: Form<'assignTransportMany'>) => api.post<T>('/transport/assignments/batch', body),
  assign: <T>(body: Form<'assignTransport'>) => api.post<T>('/transport/assignments', body),
  // Expects the id of the assignment, not that of the pupil or the route.
  endAssignment: <T>(id: string) => api.delete<T>(path`/transport/assignments/${id}`),
  forStudent: <T>(studentId: string) => api.get<T>(path`/transport/my/${studentId}`),

  trips: <T>(query?: Query) => api.get<T>('/transport/trips', { query }),
  trip: <T>(id: string) => api.get<T>(path`/transport/trips/${id}`),
  startTrip: <T>(body: Form<'startTrip'>) => api.post<T>('/transport/trips', body),
  recordBoarding: <T>(id: string, body: Form<'recordBoarding'>) =>
    api.post<T>(path`/transport/trips/${id}/boardings`, body),
  endTrip: <T>(id: string, body: Form<'endTrip'>) => api.post<T>(path`/transport/trips/${id}/end`, body),
};
