/*
 * Turns each call into a single HTTP request under `/operations` through the shared `api` adapter
 * and hands back what the adapter returns. Nothing is kept between calls, so their order matters
 * only to the server. Bodies are typed by the name of their form, so a change to a form shows up
 * here when compiling. The answer's type `T` is picked by the caller and appears in no parameter:
 * a wrong choice compiles and shows only at run time.
 */
import { api, path, type Form, type Query } from '../adapter';

/**
 * Taken from the form's field, with `NonNullable` removing null and undefined, so the type follows
 * the form and has no list of its own to keep in step.
 */
export type ClubCategory = NonNullable<Form<'createClub'>['category']>;
export type ClubRole = NonNullable<Form<'joinClub'>['role']>;
export type ClubActivityKind = NonNullable<Form<'clubActivity'>['kind']>;

/** What a club did or will do. */
export interface ClubActivity {
  id: string;
  title: string;
  kind: ClubActivityKind;
  heldOn: string;
  startsAt: string | null;
  endsAt: string | null;
  place: string | null;
  description: string | null;
  /** What came of it. */
  outcome: string | null;
}

/** What a club asks those who want to join. */
export interface ClubQuestion {
  id: string;
  prompt: string;
  isRequired: boolean;
  sequence: number;
}

/** Clubs, elections, stock, assets and alumni. */
export const operations = {
  clubs: <T>(query?: Query) => api.get<T>('/operations/clubs', { query }),
  club: <T>(id: string) => api.get<T>(path`/operations/clubs/${id}`),
  createClub: <T>(body: Form<'createClub'>) => api.post<T>('/operations/clubs', body),
  updateClub: <T>(id: string, body: Form<'updateClub'>) => api.patch<T>(path`/operations/clubs/${id}`, body),
  joinClubMany: <T>(id: string, body: Form<'joinClubMany'>) =>
    api.post<T>(path`/operations/clubs/${id}/members/batch`, body),
  joinClub: <T>(id: string, body: Form<'joinClub'>) =>
    api.post<T>(path`/operations/clubs/${id}/members`, body),
  // The id stands after `members` and no club is named, so it is the id of the membership and not
  // the club's id that `joinClub` takes. Both are plain strings, and the compiler will not notice
  // a mix-up.
  leaveClub: <T>(id: string) => api.post<T>(path`/operations/clubs/members/${id}/leave`),
  addActivity: <T>(id: string, body: Form<'clubActivity'>) =>
    api.post<T>(path`/operations/clubs/${id}/activities`, body),
  activity: <T>(id: string) => api.get<T>(path`/operations/clubs/activities/${id}`),
  clubQuestions: <T>(id: string) => api.get<T>(path`/operations/clubs/${id}/questions`),
  // Takes the bare list and wraps it as `{ questions }`, the shape of the form. By the meaning of
  // PUT the list stands for the whole set, so pass the questions that stay as well as the new
  // ones.
  setClubQuestions: <T>(id: string, questions: Form<'clubQuestions'>['questions']) =>
    api.put<T>(path`/operations/clubs/${id}/questions`, { questions }),
  clubApplications: <T>(id: string) => api.get<T>(path`/operations/clubs/${id}/applications`),
  // The id is that of the application, not of the club. Without a note, `note` is undefined in the
  // body.
  decideClubApplication: <T>(id: string, decision: Form<'clubDecision'>['decision'], note?: string) =>
    api.post<T>(path`/operations/clubs/applications/${id}/decide`, { decision, note }),
  clubsForStudent: <T>(studentId: string) => api.get<T>(path`/operations/clubs/my/${studentId}`),

  elections: <T>(query?: Query) => api.get<T>('/operations/elections', { query }),
  election: <T>(id: string) => api.get<T>(path`/operations/elections/${id}`),
  createElection: <T>(body: Form<'createElection'>) => api.post<T>('/operations/elections', body),
  setElectionStatus: <T>(id: string, status: Form<'electionStatus'>['status']) =>
    api.post<T>(path`/operations/elections/${id}/status`, { status }),
  addCandidate: <T>(id: string, body: Form<'electionCandidate'>) =>
    api.post<T>(path`/operations/elections/${id}/candidates`, body),
  // The election comes first, then the candidate. Both are strings, so swapped arguments compile
  // and ask for the wrong address.
  withdrawCandidate: <T>(electionId: string, id: string) =>
    api.post<T>(path`/operations/elections/${electionId}/candidates/${id}/withdraw`),
  // `id` is the election. The choice travels in the body, and no voter is passed.
  vote: <T>(id: string, candidateId: string) =>
    api.post<T>(path`/operations/elections/${id}/vote`, { candidateId }),
  electionResults: <T>(id: string) => api.get<T>(path`/operations/elections/${id}/results`),

  stock: <T>(query?: Query) => api.get<T>('/operations/stock', { query }),
  stockItem: <T>(id: string) => api.get<T>(path`/operations/stock/${id}`),
  createStockItem: <T>(body: Form<'createInventoryItem'>) => api.post<T>('/operations/stock', body),
  updateStockItem: <T>(id: string, body: Form<'updateInventoryItem'>) =>
    api.patch<T>(path`/operations/stock/${id}`, body),
  moveStock: <T>(id: string, body: Form<'stockMovement'>) =>
    api.post<T>(path`/operations/stock/${id}/movements`, body),

  assets: <T>(query?: Query) => api.get<T>('/operations/assets', { query }),
  asset: <T>(id: string) => api.get<T>(path`/operations/assets/${id}`),
  createAsset: <T>(body: Form<'createAsset'>) => api.post<T>('/operations/assets', body),
  updateAsset: <T>(id: string, body: Form<'updateAsset'>) =>
    api.patch<T>(path`/operations/assets/${id}`, body),
  assetMaintenance: <T>(id: string, body: Form<'assetMaintenance'>) =>
    api.post<T>(path`/operations/assets/${id}/maintenance`, body),

  alumni: <T>(query?: Query) => api.get<T>('/operations/alumni', { query }),
  alumnus: <T>(id: string) => api.get<T>(path`/operations/alumni/${id}`),
  createAlumnus: <T>(body: Form<'createAlumni'>) => api.post<T>('/operations/alumni', body),
  updateAlumnus: <T>(id: string, body: Form<'updateAlumni'>) =>
    api.patch<T>(path`/operations/alumni/${id}`, body),
  importGraduates: <T>(academicYearId: string) =>
    api.post<T>(path`/operations/alumni/import/${academicYearId}`),
  // Takes a bare status where the other lists take a whole `Query`; left out, the query still
  // holds the key `status`, with undefined as its value.
  alumniEvents: <T>(status?: string) => api.get<T>('/operations/alumni-events', { query: { status } }),
  createAlumniEvent: <T>(body: Form<'alumniEvent'>) => api.post<T>('/operations/alumni-events', body),
  rsvp: <T>(id: string, body: Form<'alumniRsvp'>) =>
    api.post<T>(path`/operations/alumni-events/${id}/rsvp`, body),
  // Unlike `rsvp`, the address carries no id, so whatever the gift belongs to has to be named in
  // the body.
  recordDonation: <T>(body: Form<'alumniDonation'>) => api.post<T>('/operations/alumni-donations', body),
  giving: <T>(query?: Query) => api.get<T>('/operations/alumni-giving', { query }),
};
