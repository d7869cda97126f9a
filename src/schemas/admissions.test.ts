/*
 * Pins how the bodies of intakes and applications are read, from setting up an intake to deciding
 * on several applications at once. The expected values show defaults, normalised phone numbers and
 * email addresses, and complaints with their paths into nested data.
 */
import {
  createAdmissionCycleSchema,
  decideApplicationsSchema,
  saveApplicationStepSchema,
  startApplicationSchema,
  submitApplicationSchema,
  updateAdmissionCycleSchema,
} from './admissions';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';

const intake = { academicYearId: ID, name: 'Intake 2019', opensOn: '2026-09-01', closesOn: '2026-09-01' };
// An intake may open and close on the same day, as the first case does. In the second the fee has
// one decimal too many, and the two days are still compared, so both complaints appear.
reads('an intake', createAdmissionCycleSchema, [
  [intake, { ...intake, applicationFee: '0', feeRequiredBeforeReview: false, seats: [], requirements: [] }],
  [
    { ...intake, closesOn: '2026-08-31', applicationFee: '300.000' },
    [
      'applicationFee: Use an amount such as 300 or 300.00',
      'closesOn: An intake cannot close before it opens',
    ],
  ],
]);
// The order of the days is a rule of creation only, so this change passes; the academic year is
// dropped and no defaults are added.
reads('a changed intake', updateAdmissionCycleSchema, [
  [
    { ...intake, closesOn: '2026-08-31' },
    { name: intake.name, opensOn: intake.opensOn, closesOn: '2026-08-31' },
  ],
]);

const child = { firstName: 'ሳራ', lastName: 'Alemu', gender: 'FEMALE', dateOfBirth: '2019-05-02' };
reads('the start of an application', startApplicationSchema, [
  [
    {
      ...child,
      cycleId: ID,
      gradeLevelId: ID,
      contactPhone: '0912 345 678',
      contactEmail: ' Sara@School.example',
    },
    {
      ...child,
      nationality: 'ET',
      cycleId: ID,
      gradeLevelId: ID,
      contactPhone: '+251912345678',
      contactEmail: 'sara@school.example',
    },
  ],
]);

const NO_STEP = ["step: Invalid discriminator value. Expected '1' | '2' | '3' | '4' | '5'"];
// The step has to be a number: the text '2' is refused just like the unknown 6, and data is then
// not looked at, although an empty one would fail step 2.
reads('a step of an application', saveApplicationStepSchema, [
  [
    { step: 4, data: { allergies: 'Peanuts' } },
    { step: 4, data: { allergies: 'Peanuts', hasSpecialNeeds: false } },
  ],
  [
    { step: 2, data: { guardianRelationship: 'MOTHER' } },
    ['data.contactPhone: Invalid input: expected string, received undefined'],
  ],
  [{ step: '2', data: {} }, NO_STEP],
  [{ step: 6, data: {} }, NO_STEP],
]);

const CONFIRM = ['acceptTerms: Please confirm the details are accurate before submitting'];
reads('a finished application', submitApplicationSchema, [
  [{ acceptTerms: true }, { acceptTerms: true }],
  [{ acceptTerms: false }, CONFIRM],
  [{}, CONFIRM],
]);

const decision = { decision: 'ACCEPT', reason: 'Passed the examination' };
reads('a decision on several', decideApplicationsSchema, [
  [
    { ...decision, ids: [ID] },
    { ...decision, ids: [ID] },
  ],
  [{ ...decision, ids: [] }, ['ids: Choose at least one']],
]);
