/*
 * Checks the student schemas by parsing sample bodies and comparing the exact outcome. Each case
 * pairs what is sent with either the full parsed value, defaults and conversions included, or the
 * list of issues as `path: message`, in order. The enrolment cases start from one valid body and
 * override only the guardians, so a failure there points at that list.
 */
import {
  enrollStudentSchema,
  promotionPolicySchema,
  studentQuerySchema,
  updateStudentSchema,
} from './students';
import { reads } from './testing';

const ID = '7d9f3c1a-52b4-4e0f-9a6d-0c8b1e2f3a4d';
const student = { firstName: 'Hana', lastName: 'Tesfaye', dateOfBirth: '2015-03-01', gender: 'FEMALE' };
const guardian = {
  firstName: 'Tesfaye',
  lastName: 'Alemu',
  phone: '0912345678',
  relationship: 'FATHER',
  isPrimary: true,
  isBillPayer: true,
};
const enrolment = { student, guardians: [guardian], gradeLevelId: ID, branchId: ID };
/**
 * ISO text for a moment that many average years back; a negative count lands in the future. So -1
 * gives a date a year ahead, and 121 falls past the schema's limit of 120 years.
 */
const yearsAgo = (years: number) => new Date(Date.now() - years * 365.25 * 86_400_000).toISOString();

// The first case pins what parsing adds: 0912345678 becomes +251912345678, the birth date becomes
// a Date, and defaults fill the gaps. Sending the same guardian twice breaks both limits, and both
// are reported.
reads('an enrolment', enrollStudentSchema, [
  [
    enrolment,
    {
      ...enrolment,
      student: {
        ...student,
        dateOfBirth: new Date('2015-03-01'),
        nationality: 'ET',
        hasSpecialNeeds: false,
        isOrphan: false,
        isInternallyDisplaced: false,
        isRefugee: false,
      },
      guardians: [{ ...guardian, phone: '+251912345678' }],
      enrollmentType: 'NEW',
      createLogin: false,
    },
  ],
  [{ ...enrolment, guardians: [] }, ['guardians: Add at least one guardian']],
  [
    { ...enrolment, guardians: [guardian, guardian] },
    [
      'guardians: Only one guardian can be the primary contact',
      'guardians: Only one guardian can be the bill payer',
    ],
  ],
]);

// No default such as nationality ET appears in the first result, since a field not sent must stay
// out of a change. A middle name may be nulled, a first name may not.
reads('a changed student', updateStudentSchema, [
  [
    { middleName: null, dateOfBirthEc: '7/13/2017' },
    { middleName: null, dateOfBirthEc: '7/13/2017' },
  ],
  [{ firstName: null }, ['firstName: Invalid input: expected string, received null']],
  [{ nationality: 'ETH' }, ['nationality: Too big: expected string to have exactly 2 characters']],
  [{ dateOfBirthEc: '7-13-2017' }, ['dateOfBirthEc: Use DD/MM/YYYY in the Ethiopian calendar']],
  [{ dateOfBirth: yearsAgo(-1) }, ['dateOfBirth: A date of birth cannot be in the future']],
  [{ dateOfBirth: yearsAgo(121) }, ['dateOfBirth: Check the date of birth']],
  [{ dateOfBirth: 'soon' }, ['dateOfBirth: Invalid input: expected date, received string']],
]);

// Criteria that are not sent come out as null rather than missing.
reads('the promotion rules', promotionPolicySchema, [
  [
    { minimumAveragePercent: 50 },
    {
      minimumAveragePercent: 50,
      minimumSubjectPercent: null,
      maximumFailedSubjects: null,
      maximumCoreFailedSubjects: null,
      minimumSubjectsPassed: null,
      minimumAttendancePercent: null,
      requirePublishedResults: true,
    },
  ],
]);

reads('the student list', studentQuerySchema, [
  [{}, { page: 1, pageSize: 25 }],
  [
    { hasSpecialNeeds: 'false', page: '2', pageSize: '100' },
    { hasSpecialNeeds: true, page: 2, pageSize: 100 },
  ],
  [{ hasSpecialNeeds: '', pageSize: '101' }, ['pageSize: Too big: expected number to be <=100']],
]);
