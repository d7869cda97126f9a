import type { StreamDemand, StreamOption } from '@/domain/streams';
import { api, path, type Form, type Query } from '../adapter';

/** The time in which a year group chooses. */
export interface StreamWindow {
  id: string;
  /** "OPEN" while pupils can answer. */
  status: string;
  /** The last day on which they can change their answer. */
  closesOn: string;
}

interface Preference {
  id: string;
  studentName: string;
  /** Codes of streams, as all choices are. */
  firstChoice: string | null;
  secondChoice: string | null;
  /** The pupil's own words. */
  rationale: string | null;
  /** What the pupil hopes to go into. */
  intendedField: string | null;
  status: 'NOT_STARTED' | 'SUBMITTED' | 'UNDER_REVIEW' | 'ASSIGNED' | 'DECLINED';
  assignedStream: string | null;
}

/** What a pupil chose, as the school sees it. */
export interface StreamPreference extends Preference {
  studentNumber: string;
  currentSection: string | null;
  averagePercent: number | string | null;
  firstChoiceLabel: string | null;
  secondChoiceLabel: string | null;
}

/** The form of one child, as the family sees it. */
export interface FamilyStreamPreference extends Preference {
  streams: StreamOption[];
  canChoose: boolean;
  /** Why the pupil cannot choose now. */
  why: string | null;
  closesOn: string;
  /** The school's words at the top of the form. */
  guidance: string | null;
  assignedStreamLabel: string | null;
  /** Why it is not what the pupil asked for. */
  decisionNote: string | null;
}

export interface StreamCohort {
  /** None while the year group has never been asked. */
  window: StreamWindow | null;
  demand: StreamDemand[];
  items: StreamPreference[];
  streams: { code: string; label: string }[];
  /** The classes that take these pupils; one without a stream takes those of every stream. */
  sections: { id: string; name: string; stream: string | null }[];
}

/** Who would get what if the choices were honoured. */
export interface StreamSuggestion {
  /** With a reason where it is the second choice. */
  allocations: { preferenceId: string; stream: string; reason?: string }[];
  firstChoiceCount: number;
  secondChoiceCount: number;
  unplaced: { preferenceId: string; studentName: string; why: string }[];
}

export type StreamDecision = Form<'assignStreams'>['decisions'][number];

/** The streams of the upper years: what is offered, who chose what, and who got what. */
export const streams = {
  offered: () => api.get<{ streams: StreamOption[] }>('/academic/streams'),
  setOffered: (streams: Form<'streamList'>['streams'], reason: string) =>
    api.put('/academic/streams', { streams }, { reason }),
  windows: (query: Query = {}) => api.get('/academic/streams/windows', { query }),
  open: (body: Form<'openStreamWindow'>) =>
    api.post<{ invited: number; window: StreamWindow }>('/academic/streams/windows', body),
  close: (id: string) => api.post(path`/academic/streams/windows/${id}/close`),
  cohort: (academicYearId: string, gradeLevelId: string) =>
    api.get<StreamCohort>('/academic/streams/cohort', { query: { academicYearId, gradeLevelId } }),
  suggest: (academicYearId: string, gradeLevelId: string) =>
    api.get<StreamSuggestion>('/academic/streams/suggest', { query: { academicYearId, gradeLevelId } }),
  assign: (decisions: StreamDecision[]) =>
    api.post<{ assigned: number; failures: { name: string; reason: string }[] }>('/academic/streams/assign', {
      decisions,
    }),
  myForm: () => api.get<{ items: FamilyStreamPreference[] }>('/portal/stream'),
  choose: (preferenceId: string, body: Form<'chooseStream'>) =>
    api.post(path`/portal/stream/${preferenceId}`, body),
};
