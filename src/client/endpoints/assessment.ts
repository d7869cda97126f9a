/*
 * Reads and changes grading scales, weighting policies and assessments, with one request for each
 * call. The type of an answer is mostly the caller's claim, since type arguments are gone at run
 * time.
 */
import { api, path, type Form, type Query } from '../adapter';

/** Grading scales, weighting rules and assessed work. */
export const assessment = {
  scales: <T>() => api.get<T>('/assessment/scales'),
  seedScale: <T>() => api.post<T>('/assessment/scales/seed'),
  // The id picks the request: a scale with id "s1" is patched at `/assessment/scales/s1`, while a
  // missing or empty id posts a new one. `reason` goes along only with the patch; for a new scale
  // it is dropped.
  saveScale: <T>(scale: Form<'gradingScale'> & { id?: string }, reason?: string) =>
    scale.id
      ? api.patch<T>(path`/assessment/scales/${scale.id}`, scale, { reason })
      : api.post<T>('/assessment/scales', scale),

  policies: <T>(academicYearId: string) => api.get<T>('/assessment/policies', { query: { academicYearId } }),
  savePolicy: <T>(body: Form<'assessmentPolicy'>) => api.post<T>('/assessment/policies', body),

  list: <T>(query: Query) => api.get<T>('/assessment', { query }),
  get: <T>(id: string) => api.get<T>(path`/assessment/${id}`),
  create: <T>(body: Form<'createAssessment'>) => api.post<T>('/assessment', body),
  update: <T>(id: string, body: Form<'updateAssessment'>) => api.patch<T>(path`/assessment/${id}`, body),
  remove: <T>(id: string) => api.delete<T>(path`/assessment/${id}`),
  lock: <T>(id: string) => api.post<T>(path`/assessment/${id}/lock`),
  saveScores: <T>(id: string, body: Form<'saveScores'>) => api.post<T>(path`/assessment/${id}/scores`, body),
};
