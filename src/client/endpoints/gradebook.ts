/*
 * Sends the requests for the mark book, appeals, corrections, computed results, report cards,
 * weightings and term exceptions. Each method makes one call to the `api` adapter and keeps
 * nothing, so the sequence of computing, submitting and moving results on is in the caller's
 * hands. Most answers are typed by the caller through `T`; `teaching` has a fixed type.
 */
import { api, path, type Form, type Query } from '../adapter';

/** What somebody teaches; everything for those who mark every class, as the office does. */
export interface TeachingList {
  everything: boolean;
  items: {
    sectionId: string;
    /**
     * The names may be null although the ids are not, so match on the ids and have a fallback for
     * display.
     */
    sectionName: string | null;
    subjectId: string;
    subjectName: string | null;
  }[];
}

/** The mark book, mark queries and corrections, results and report cards. */
export const gradebook = {
  grid: <T>(query: Query) => api.get<T>('/gradebook', { query }),

  appeals: <T>(query?: Query) => api.get<T>('/gradebook/appeals', { query }),
  raiseAppeal: <T>(body: Form<'raiseGradeAppeal'>) => api.post<T>('/gradebook/appeals', body),
  decideAppeal: <T>(id: string, body: Form<'decideGradeAppeal'>) =>
    api.post<T>(path`/gradebook/appeals/${id}/decide`, body),
  appealMarks: <T>(id: string) => api.get<T>(path`/gradebook/appeals/${id}/marks`),
  teaching: () => api.get<TeachingList>('/gradebook/teaching'),
  withdrawAppeal: <T>(id: string) => api.post<T>(path`/gradebook/appeals/${id}/withdraw`),

  // The default {} lets this be called with no argument. `mine` is passed on only when true: {
  // mine: false } gives the query { status: undefined, mine: undefined }, the same as no filter.
  corrections: <T>({ status, mine }: { status?: string; mine?: boolean } = {}) =>
    api.get<T>('/gradebook/corrections', { query: { status, mine: mine || undefined } }),
  requestCorrection: <T>(body: Form<'requestGradeCorrection'>) => api.post<T>('/gradebook/corrections', body),
  // The note serves as the request's reason too. With a missing or empty note the reason is
  // 'Reviewed', while the body keeps the note as it was given.
  reviewCorrection: <T>(id: string, body: Form<'reviewGradeCorrection'>) =>
    api.post<T>(path`/gradebook/corrections/${id}/review`, body, { reason: body.note || 'Reviewed' }),

  compute: <T>(body: Form<'computeResults'>) => api.post<T>('/gradebook/compute', body),
  results: <T>(query: Query) => api.get<T>('/gradebook/results', { query }),
  submit: <T>(body: Form<'submitResults'>) => api.post<T>('/gradebook/results/submit', body),
  readiness: <T>(query: Query) => api.get<T>('/gradebook/results/readiness', { query }),
  transition: <T>(body: Form<'transitionResults'>, reason: string) =>
    api.post<T>('/gradebook/results/transition', body, { reason }),

  // The enrollment is part of the address and the term goes in the query; the print and PDF calls
  // for a term follow the same pattern.
  card: <T>(enrollmentId: string, termId: string) =>
    api.get<T>(path`/gradebook/cards/${enrollmentId}`, { query: { termId } }),
  printCard: <T>(enrollmentId: string, termId: string) =>
    api.get<T>(path`/gradebook/cards/${enrollmentId}/print`, { query: { termId } }),
  cardPdf: <T>(enrollmentId: string, termId: string) =>
    api.get<T>(path`/gradebook/cards/${enrollmentId}/pdf`, { query: { termId } }),
  // A year card covers no single term, so no `termId` is taken.
  printYearCard: <T>(enrollmentId: string) => api.get<T>(path`/gradebook/cards/${enrollmentId}/year/print`),
  yearCardPdf: <T>(enrollmentId: string) => api.get<T>(path`/gradebook/cards/${enrollmentId}/year/pdf`),
  comment: <T>(id: string, body: Form<'commentOnResult'>) => api.patch<T>(path`/gradebook/cards/${id}`, body),
  transcript: <T>(id: string) => api.get<T>(path`/gradebook/transcript/${id}`),

  weightings: <T>(query: Query) => api.get<T>('/gradebook/weighting', { query }),
  weightingLevels: <T>(query: Query) => api.get<T>('/gradebook/weighting/levels', { query }),
  weightingOverview: <T>(query: Query) => api.get<T>('/gradebook/weighting/overview', { query }),
  saveWeighting: <T>(body: Form<'saveAssessmentScheme'>) => api.put<T>('/gradebook/weighting', body),
  removeWeighting: <T>(id: string) => api.delete<T>(path`/gradebook/weighting/${id}`),

  // Works like `corrections`: `activeOnly` goes out as true or undefined, never as false.
  termExceptions: <T>({ termId, activeOnly }: { termId?: string; activeOnly?: boolean } = {}) =>
    api.get<T>('/gradebook/term-exceptions', { query: { termId, activeOnly: activeOnly || undefined } }),
  // The reason is read from the form, so it is sent in the body and again as an option.
  grantTermException: <T>(body: Form<'grantTermException'>) =>
    api.post<T>('/gradebook/term-exceptions', body, { reason: body.reason }),
  remarkBands: <T>() => api.get<T>('/gradebook/remark-bands'),
  setRemarkBands: <T>(body: Form<'remarkPolicy'>) => api.put<T>('/gradebook/remark-bands', body),
  // The empty object fills the place of the body, because `api.post` takes its options third;
  // without it the reason would be sent as the body.
  revokeTermException: <T>(id: string, reason: string) =>
    api.post<T>(path`/gradebook/term-exceptions/${id}/revoke`, {}, { reason }),
};
