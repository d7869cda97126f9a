/*
 * Feeds three wellbeing schemas to the shared reads helper as pairs of an input and its expected
 * outcome. An object is the parsed value with defaults filled in, and a list holds the refusals,
 * each as 'field: message'.
 */
import { reads } from './testing';
import { allocateBedManySchema, createIncidentSchema, healthRecordSchema } from './wellbeing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

// A height typed in metres, '1.52', becomes a number but falls below the minimum of 30. Null
// passes for a height, yet not for consentToTreat, whose default replaces only a missing value.
reads('a health record', healthRecordSchema, [
  [
    { allergies: null, bloodGroup: null, heightCm: '152.5', weightKg: null, emergencyContactPhone: null },
    {
      allergies: null,
      bloodGroup: null,
      heightCm: 152.5,
      weightKg: null,
      emergencyContactPhone: null,
      consentToTreat: false,
    },
  ],
  [
    { heightCm: 152.5, emergencyContactPhone: '0912 345 678', consentToTreat: true },
    { heightCm: 152.5, emergencyContactPhone: '+251912345678', consentToTreat: true },
  ],
  [
    { heightCm: '1.52', weightKg: 'forty', consentToTreat: null },
    [
      'heightCm: Too small: expected number to be >=30',
      'weightKg: Invalid input: expected number, received NaN',
      'consentToTreat: Invalid input: expected boolean, received null',
    ],
  ],
]);

const incident = { studentId: ID, category: 'Fighting', description: 'At the gate, after school.' };
reads('an incident', createIncidentSchema, [
  [
    { ...incident, occurredAt: '2026-09-15T15:30:00+03:00' },
    {
      ...incident,
      occurredAt: '2026-09-15T15:30:00+03:00',
      otherStudentIds: [],
      severity: 'MINOR',
      isConfidential: false,
    },
  ],
]);

/**
 * bedNumber is left out of the group schema, so it is dropped without an error.
 */
const beds = { roomId: ID, academicYearId: ID, startsOn: '2026-09-15' };
reads('beds for a group', allocateBedManySchema, [
  [
    { ...beds, studentIds: [ID], bedNumber: '4' },
    { ...beds, studentIds: [ID] },
  ],
  [{ ...beds, studentIds: Array(101).fill(ID) }, ['studentIds: No more than 100 at once']],
]);
