/*
 * Holds the rules of the admission form, apart from the screen that draws it. The form starts as
 * NEW_ADMISSION, each choice of campus, year group or class goes through placed, missingIn names
 * what is still empty, and admissionBody turns the result into the request. These functions return
 * new values and leave the form they are given unchanged.
 */
import type { Form } from '@/client/adapter';
import type { ClassSection } from '@/client/endpoints/academic';
import { missingOf } from '@/ui/StillMissing';

/** The admission form as it is typed. */
export interface Admission {
  firstName: string;
  fatherName: string;
  grandfatherName: string;
  amharicName: string;
  dateOfBirth: string;
  gender: 'FEMALE' | 'MALE';
  branchId: string;
  gradeLevelId: string;
  /** Empty: they are placed later. */
  sectionId: string;
  enrollmentType: 'NEW' | 'TRANSFER_IN' | 'RETURNING' | 'REPEATING';
  createLogin: boolean;
  guardianFirstName: string;
  guardianLastName: string;
  phone: string;
  email: string;
  relationship: Form<'guardianInput'>['relationship'];
}

/**
 * Gender, enrolment type and relationship start with real values, so they are sent as they stand
 * unless changed, and missingIn does not ask for them.
 */
export const NEW_ADMISSION: Admission = {
  firstName: '',
  fatherName: '',
  grandfatherName: '',
  amharicName: '',
  dateOfBirth: '',
  gender: 'FEMALE',
  branchId: '',
  gradeLevelId: '',
  sectionId: '',
  enrollmentType: 'NEW',
  createLogin: false,
  guardianFirstName: '',
  guardianLastName: '',
  phone: '',
  email: '',
  relationship: 'MOTHER',
};

/** What follows from choosing a place: a class is always one of the campus and the year group beside it. */
export function placed(
  form: Admission,
  chosen: Partial<Pick<Admission, 'branchId' | 'gradeLevelId' | 'sectionId'>>,
  classes: readonly Pick<ClassSection, 'id' | 'branchId'>[],
): Admission {
  const next = { ...form, ...chosen };
  // Comes first, so choosing a year group clears the class even if the year group is the same as
  // before.
  if (chosen.gradeLevelId !== undefined) return { ...next, sectionId: '' };
  const section = classes.find(({ id }) => id === next.sectionId);
  // With no class chosen, or one that is not in the list, there is nothing to match and the campus
  // stays as it is.
  if (!section) return next;
  // A class brings its campus along: with campus A on the form, choosing a class of campus B sets
  // branchId to B.
  if (chosen.sectionId) return { ...next, branchId: section.branchId };
  // Here the campus was what changed. The class survives if it belongs to that campus and is
  // cleared if not.
  return section.branchId === next.branchId ? next : { ...next, sectionId: '' };
}

/** What an admission cannot do without, as the form calls it. */
export const missingIn = (form: Admission, yearId: string | undefined) =>
  missingOf({
    'Academic year': yearId,
    'First name': form.firstName,
    'Grandfather’s name': form.grandfatherName,
    'Date of birth': form.dateOfBirth,
    Campus: form.branchId,
    'Year group': form.gradeLevelId,
    'Guardian’s first name': form.guardianFirstName,
    'Guardian’s last name': form.guardianLastName,
    Telephone: form.phone,
  });

/**
 * Text of spaces alone counts as blank and gives undefined; other text is trimmed.
 */
const unlessBlank = (text: string) => text.trim() || undefined;

/**
 * Checks nothing itself: a blank required name would go out as an empty string, so missingIn has
 * to come first. The single guardian takes all three roles, and an empty sectionId becomes
 * undefined for a child placed later.
 */
export const admissionBody = (form: Admission, academicYearId: string): Form<'enrollStudent'> => ({
  student: {
    firstName: form.firstName.trim(),
    middleName: unlessBlank(form.fatherName),
    lastName: form.grandfatherName.trim(),
    fullNameAmharic: unlessBlank(form.amharicName),
    dateOfBirth: form.dateOfBirth,
    gender: form.gender,
    nationality: 'ET',
  },
  guardians: [
    {
      firstName: form.guardianFirstName.trim(),
      lastName: form.guardianLastName.trim(),
      phone: form.phone.trim(),
      email: unlessBlank(form.email),
      relationship: form.relationship,
      isPrimary: true,
      isBillPayer: true,
      isEmergencyContact: true,
    },
  ],
  gradeLevelId: form.gradeLevelId,
  sectionId: form.sectionId || undefined,
  branchId: form.branchId,
  academicYearId,
  enrollmentType: form.enrollmentType,
  createLogin: form.createLogin,
});
