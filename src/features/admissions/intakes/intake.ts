import type { Form } from '@/client/adapter';
import { admissions, type ApplicationDocumentType } from '@/client/endpoints/admissions';
import type { ADMISSION_CYCLE_STATUSES } from '@/schemas';
import { readCount } from '@/ui/figure';
import type { Tone } from '@/ui/tone';
import { humanise } from '@/ui/words';

type IntakeStatus = (typeof ADMISSION_CYCLE_STATUSES)[number];

/** A period in which families apply for places, as the office keeps it. */
export interface Intake {
  id: string;
  name: string;
  status: IntakeStatus;
  academicYear: { label: string };
  opensOn: string;
  closesOn: string;
  /** In Birr. */
  applicationFee: string;
  requirements: { documentType: ApplicationDocumentType; label: string; isRequired: boolean }[];
  seats: {
    id: string;
    gradeLevel: { id: string; name: string };
    capacity: number;
    offered: number;
    remaining: number;
  }[];
  totals: { applications: number; offered: number; capacity: number };
}

export const intakesQuery = {
  queryKey: ['admissions', 'cycles'],
  queryFn: () => admissions.cycles<{ items: Intake[] }>(),
};

const TONES: Partial<Record<IntakeStatus, Tone>> = { OPEN: 'positive', CLOSED: 'caution' };

/** The words and the tone of a status, for a `Pill`. */
export const intakeStatus = (status: IntakeStatus): { label: string; tone: Tone } => ({
  label: humanise(status),
  tone: TONES[status] ?? 'neutral',
});

/** What every new intake asks families for. */
export const REQUIREMENTS: Form<'createAdmissionCycle'>['requirements'] = [
  { documentType: 'BIRTH_CERTIFICATE', label: 'Birth certificate', isRequired: true },
  { documentType: 'REPORT_CARD', label: 'Last report card', isRequired: true },
  { documentType: 'PASSPORT_PHOTO', label: 'Passport photograph', isRequired: true },
  { documentType: 'PARENT_ID', label: 'Parent or guardian ID', isRequired: false },
  { documentType: 'TRANSFER_LETTER', label: 'Transfer letter', isRequired: false },
  { documentType: 'VACCINATION_RECORD', label: 'Vaccination record', isRequired: false },
];

/** Places as they are typed, by year group. */
export type TypedPlaces = Readonly<Record<string, string>>;

export const placesIn = (typed = '') => readCount(typed) || 0;

export const totalOf = (places: TypedPlaces) =>
  Object.values(places).reduce((sum, typed) => sum + placesIn(typed), 0);

/** The year groups that have places, or whose places have been offered before. */
export const seatsOf = (places: TypedPlaces, offered: Readonly<Record<string, number>> = {}) =>
  Object.entries(places)
    .map(([gradeLevelId, typed]) => ({ gradeLevelId, capacity: placesIn(typed) }))
    .filter(({ gradeLevelId, capacity }) => capacity > 0 || (offered[gradeLevelId] ?? 0) > 0);
