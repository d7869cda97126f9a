/*
 * Holds what the behaviour sheets share: the queries for incidents and notes, a fresh read of a
 * single incident, and the wording and tones used to show one. Both query keys begin with
 * 'wellbeing', the same prefix the sheets name in `touches`.
 */
import { wellbeing, type BehaviourNote, type DisciplineIncident } from '@/client/endpoints/wellbeing';
import { nameOf } from '@/ui/names';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

export const incidentsQuery = {
  queryKey: ['wellbeing', 'incidents'],
  queryFn: () => wellbeing.incidents<{ items: DisciplineIncident[] }>(),
};
export const notesQuery = {
  queryKey: ['wellbeing', 'behaviour-notes'],
  queryFn: () => wellbeing.behaviourNotes<{ items: BehaviourNote[] }>(),
};

/** How an incident stands at the school now. */
export const readIncident = ({ id }: DisciplineIncident) => wellbeing.incident<DisciplineIncident>(id);

const TONES: Partial<Record<string, Tone>> = {
  REPORTED: 'accent',
  UNDER_REVIEW: 'accent',
  ACTION_TAKEN: 'caution',
  RESOLVED: 'positive',
  APPEALED: 'caution',
};
/**
 * A status absent from `TONES` still gets a label and falls back to the neutral tone, so an
 * unfamiliar one does not break the display.
 */
export const incidentStatus = (status: string) => ({
  label: humanise(status),
  tone: TONES[status] ?? 'neutral',
});

export const isGrave = ({ severity }: DisciplineIncident) => severity === 'SERIOUS' || severity === 'SEVERE';

export const pupilOf = ({ student }: DisciplineIncident) => nameOf(student);

/** "Fighting, serious" */
export const kindOf = ({ category, severity }: DisciplineIncident) =>
  `${humanise(category)}, ${humanise(severity).toLowerCase()}`;
