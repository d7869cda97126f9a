import { api, path, type Body, type Query } from '../adapter';

/** Vehicles, routes, riders and the daily runs. */
export const transport = {
  vehicles: <T>(status?: string) => api.get<T>('/transport/vehicles', { query: { status } }),
  createVehicle: <T>(body: Body) => api.post<T>('/transport/vehicles', body),
  updateVehicle: <T>(id: string, body: Body) => api.patch<T>(path`/transport/vehicles/${id}`, body),
  maintenance: <T>(id: string) => api.get<T>(path`/transport/vehicles/${id}/maintenance`),
  recordMaintenance: <T>(id: string, body: Body) =>
    api.post<T>(path`/transport/vehicles/${id}/maintenance`, body),

  routes: <T>(activeOnly?: boolean) =>
    api.get<T>('/transport/routes', { query: { activeOnly: activeOnly || undefined } }),
  createRoute: <T>(body: Body) => api.post<T>('/transport/routes', body),
  updateRoute: <T>(id: string, body: Body) => api.patch<T>(path`/transport/routes/${id}`, body),
  manifest: <T>(id: string) => api.get<T>(path`/transport/routes/${id}/manifest`),

  assignMany: <T>(body: Body) => api.post<T>('/transport/assignments/batch', body),
  assign: <T>(body: Body) => api.post<T>('/transport/assignments', body),
  endAssignment: <T>(id: string) => api.delete<T>(path`/transport/assignments/${id}`),
  forStudent: <T>(studentId: string) => api.get<T>(path`/transport/my/${studentId}`),

  trips: <T>(query?: Query) => api.get<T>('/transport/trips', { query }),
  trip: <T>(id: string) => api.get<T>(path`/transport/trips/${id}`),
  startTrip: <T>(body: Body) => api.post<T>('/transport/trips', body),
  recordBoarding: <T>(id: string, body: Body) => api.post<T>(path`/transport/trips/${id}/boardings`, body),
  endTrip: <T>(id: string, body: Body) => api.post<T>(path`/transport/trips/${id}/end`, body),
};
