/*
 * Sets up the discipline incidents and behaviour notes of a demo school and hands them out with
 * two helpers. Entries are written oldest first and each is put at the front, so both lists end up
 * with the newest first. Pupils are picked by their position in the school's records, which ties
 * these stories to the order of that list. New references are worked out from the incidents
 * already present, so an incident has to be in the list before the next one is numbered.
 */
import type { BehaviourNote, DisciplineAction, DisciplineIncident } from '@/client/endpoints/wellbeing';
import { find, nextNumber, type School } from '../area';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { perSchool } from './perSchool';

/**
 * Keeps the pupil's id in place of the student details that the endpoint's type carries.
 */
export interface Incident extends Omit<DisciplineIncident, 'student'> {
  pupilId: string;
  /** The account of whoever reported it. */
  reporterId: string | null;
  isConfidential: boolean;
}

export interface Note extends Omit<BehaviourNote, 'studentName' | 'studentNumber'> {
  pupilId: string;
  authorId: string | null;
}

/**
 * The three picked fields must be given, since incident has no defaults for them. The moment comes
 * as text for ago, such as '24d 10:35' or '50m'.
 */
type Draft = Partial<Incident> &
  Pick<Incident, 'category' | 'severity' | 'description'> & { when: Parameters<typeof ago>[1] };

/** What staff have written down about pupils, the newest first. */
export const behaviourOf = perSchool((school: School) => {
  const { records, now } = school;
  const incidents: Incident[] = [];
  const notes: Note[] = [];

  // Reads the list at the moment of the call, so incidents added later are taken into account too.
  const nextReference = () =>
    nextNumber(
      `INC-${now().getFullYear()}`,
      incidents.map(({ reference }) => reference),
    );
  // Taking when out of the draft keeps it from being stored on the incident. The draft is spread
  // last, so its fields win over the defaults. A place beyond the end of the pupils throws.
  const incident = (place: number, { when, ...draft }: Draft) => {
    const reference = nextReference();
    incidents.unshift({
      id: idOf('incident', reference),
      reference,
      pupilId: records.pupils[place].id,
      occurredAt: ago(now(), when),
      status: 'REPORTED',
      actions: [],
      guardianNotified: false,
      reporterId: null,
      isConfidential: false,
      ...draft,
    });
  };
  // The id is made from the details, so two actions should not share the same wording.
  const action = (kind: string, details: string, more: Partial<DisciplineAction> = {}): DisciplineAction => ({
    id: idOf('discipline action', details),
    kind,
    details,
    status: 'PENDING',
    ...more,
  });

  incident(344, {
    when: '24d 10:35',
    category: 'PROPERTY',
    severity: 'MODERATE',
    location: 'Room 11',
    description: 'Two chairs were broken during the break.',
    status: 'RESOLVED',
    findings: 'An accident while the room was being cleared. The chairs have been mended.',
    guardianNotified: true,
  });
  // The guardian's acknowledgement, 18 days ago, falls between the incident and the detention 12
  // days ago.
  incident(460, {
    when: '19d 08:25',
    category: 'LATENESS',
    severity: 'MINOR',
    location: 'Main gate',
    description: 'Late for the fourth time in two weeks, each time by more than ten minutes.',
    status: 'ACTION_TAKEN',
    findings: 'He waits for a friend who lives further away. Both will leave earlier.',
    guardianNotified: true,
    actions: [
      action('DETENTION', 'An hour after school on Thursday, in the library.', {
        startsOn: daysAfter(now(), -12),
        status: 'COMPLETED',
        guardianAcknowledgedAt: ago(now(), '18d 19:10'),
      }),
    ],
  });
  // The suspension runs from yesterday to tomorrow, which makes the three days its details speak
  // of. It keeps the default PENDING, as does the meeting.
  incident(502, {
    when: '6d 12:50',
    category: 'FIGHTING',
    severity: 'SERIOUS',
    location: 'Behind the dining hall',
    description: 'Hit another pupil after an argument about a phone. Two teachers separated them.',
    status: 'ACTION_TAKEN',
    findings: 'Both agree on what happened. The other pupil was not hurt.',
    guardianNotified: true,
    actions: [
      action('SUSPENSION', 'At home for three days, with the work of each lesson.', {
        startsOn: daysAfter(now(), -1),
        endsOn: daysAfter(now(), 1),
      }),
      action('PARENT_MEETING', 'The parents of both pupils meet the vice principal.'),
    ],
  });
  incident(478, {
    when: '3d 11:15',
    category: 'ACADEMIC_DISHONESTY',
    severity: 'MODERATE',
    location: 'Room 9',
    description: 'Had the answers of the mathematics test on a slip of paper.',
    status: 'UNDER_REVIEW',
  });
  // Gives no status, so it stays REPORTED, with no findings and no actions.
  incident(231, {
    when: '1d 15:40',
    category: 'DISRUPTION',
    severity: 'MINOR',
    description: 'Kept calling across the room during reading, after three warnings.',
  });
  incident(465, {
    when: '50m',
    category: 'FIGHTING',
    severity: 'SEVERE',
    location: 'Yard',
    description: 'Threw a stone at an older boy, who has a cut above the eye. The clinic has seen to him.',
  });

  // The notes take their author's name from this person. Without a staff member titled Teacher,
  // the first note would throw.
  const teacher = records.staff.find(({ jobTitle }) => jobTitle === 'Teacher')!;
  // A count of days back is negated for daysAfter: 27 becomes -27. Calls must run from the oldest
  // to the newest, because each one goes to the front.
  const note = (place: number, tone: string, daysAgo: number, body: string, more: Partial<Note> = {}) =>
    notes.unshift({
      id: idOf('behaviour note', body),
      pupilId: records.pupils[place].id,
      tone,
      body,
      occurredOn: daysAfter(now(), -daysAgo),
      authorId: null,
      authorName: `${teacher.firstName} ${teacher.middleName}`,
      context: 'CLASS',
      clubName: null,
      isRetracted: false,
      ...more,
    });
  // A retracted note stays in the list and is only marked. The same pupil also has the lateness
  // incident above.
  note(460, 'CONCERN', 27, 'Has handed in no homework since the holidays.', { isRetracted: true });
  note(470, 'NEUTRAL', 15, 'Moved to the front row, where she can read the board.');
  note(460, 'CONCERN', 9, 'Very quiet this week, and sits alone at lunch. Is everything well at home?');
  note(460, 'POSITIVE', 4, 'Sang the solo at the hospital without a wrong note, and stayed to tidy up.', {
    context: 'CLUB',
    clubName: 'Choir',
  });
  note(481, 'POSITIVE', 2, 'Stayed behind to explain fractions to a classmate who had missed the lesson.');

  // The helpers hold on to these very arrays. Add to or change them in place: putting a new array
  // on the returned object would leave nextReference and incidentOf looking at the old one.
  return {
    incidents,
    notes,
    nextReference,
    /** The incident that a sanction belongs to. */
    incidentOf: (actionId: string) =>
      find(incidents, incidents.find(({ actions }) => actions.some(({ id }) => id === actionId))?.id ?? ''),
  };
});
