/*
 * Builds a school's clinic book as three stores: a list of visits, a map of health notes by pupil
 * id and a list of immunisations. Small helpers fill in defaults and turn relative times into
 * dates counted from the school's clock, and the calls below them supply the cases. Pupils are
 * picked by their place in records.pupils, so the order and length of that list decide whom a case
 * belongs to. Visits are appended without sorting, so the calls must run from newest to oldest.
 */
import type { ClinicVisit, HealthRecord, Immunisation } from '@/client/endpoints/wellbeing';
import type { School } from '../area';
import { idOf } from './ids';
import { ago, daysAfter } from './moments';
import { fullName } from './people';
import { perSchool } from './perSchool';

export interface Visit extends Omit<ClinicVisit, 'student'> {
  pupilId: string;
}

/** What the clinic and the family have written down about a pupil. */
export type HealthNotes = Omit<HealthRecord, 'immunisations'>;

/** The clinic's book, the newest visit first, and the pupils' health records. */
export const clinicOf = perSchool((school: School) => {
  const { records, now } = school;
  const visits: Visit[] = [];
  const notes = new Map<string, HealthNotes>();
  const immunisations: (Immunisation & { pupilId: string })[] = [];

  // The id comes from the complaint alone, so two visits with the same wording would share one.
  // The family counts as told when the outcome is SENT_HOME; more is spread last and can overrule
  // that or any other default.
  const visit = (
    place: number,
    when: Parameters<typeof ago>[1],
    complaint: string,
    outcome: string,
    more: Partial<Visit> = {},
  ) =>
    visits.push({
      id: idOf('clinic visit', complaint),
      pupilId: records.pupils[place].id,
      visitedAt: ago(now(), when),
      kind: 'ILLNESS',
      complaint,
      assessment: null,
      treatment: null,
      temperatureC: null,
      outcome,
      guardianNotified: outcome === 'SENT_HOME',
      isConfidential: false,
      ...more,
    });
  visit(302, '15m', 'A cut above the eye, from a stone in the yard', 'REFERRED', {
    kind: 'INJURY',
    assessment: 'Two centimetres, not deep. Awake and clear.',
    treatment: 'Cleaned and covered. It needs stitches at the clinic in Bole.',
  });
  visit(460, '35m', 'Headache since the first lesson', 'RESTED', { temperatureC: 36.9 });
  visit(118, '55m', 'Fever and a sore throat', 'SENT_HOME', {
    temperatureC: 38.7,
    assessment: 'Red throat, no rash.',
    treatment: 'Water and a cold cloth. To see a doctor if it lasts.',
  });
  // Overrules the derived value: SENT_HOME alone would have set guardianNotified to true.
  visit(24, '1d 11:20', 'Stomach ache after lunch', 'SENT_HOME', { guardianNotified: false });
  visit(511, '1d 09:40', 'Her inhaler before sports', 'RETURNED_TO_CLASS', { kind: 'MEDICATION' });
  visit(489, '2d 14:05', 'Wanted to talk to somebody', 'RETURNED_TO_CLASS', {
    kind: 'OTHER',
    isConfidential: true,
  });
  visit(207, '5d 10:50', 'Fell from the climbing frame', 'ADMITTED', {
    kind: 'INJURY',
    assessment: 'The left arm is probably broken.',
    guardianNotified: true,
  });

  // Takes the second guardian on the pupil's list as the emergency contact, so a pupil passed in
  // here needs at least two guardians, the second of them present in records.guardians.
  const guardianOf = (place: number) => {
    const { guardianIds } = records.pupils[place];
    const mother = records.guardians.find(({ id }) => id === guardianIds[1])!;
    return { emergencyContactName: fullName(mother), emergencyContactPhone: mother.phone };
  };
  notes.set(records.pupils[460].id, {
    ...guardianOf(460),
    allergies: 'Penicillin: his face swells within minutes.',
    dietaryNeeds: 'No peanuts.',
    doctorName: 'Dr Selamawit Kebede',
    doctorPhone: '+251 911 40 12 77',
    hospitalName: 'Bole General Hospital',
    bloodGroup: 'O+',
    heightCm: 161,
    weightKg: 49.5,
    consentToTreat: true,
  });
  notes.set(records.pupils[511].id, {
    ...guardianOf(511),
    chronicConditions: 'Asthma, worse in dust and in the cold.',
    regularMedication: 'Salbutamol, two puffs before sports.',
    consentToTreat: false,
  });

  // Both counts are in days from now: daysAgo is positive and negated here, while dueIn is used as
  // it is.
  const given = (place: number, vaccine: string, dose: string | null, daysAgo: number, dueIn?: number) =>
    immunisations.push({
      id: idOf('immunisation', `${place} ${vaccine}`),
      pupilId: records.pupils[place].id,
      vaccine,
      dose,
      givenOn: daysAfter(now(), -daysAgo),
      nextDueOn: dueIn === undefined ? null : daysAfter(now(), dueIn),
    });
  // Given 3660 days ago, with the next dose due on the day 8 days back, so this one is overdue.
  // The measles entry below leaves dueIn out and gets null.
  given(460, 'Tetanus', 'Booster', 3660, -8);
  given(460, 'Measles', 'Second', 4020);
  given(511, 'Human papillomavirus', 'First', 150, 30);
  return { visits, notes, immunisations };
});
