import type { Form } from '@/client/adapter';
import type { ClassSection } from '@/client/endpoints/academic';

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
  if (chosen.gradeLevelId !== undefined) return { ...next, sectionId: '' };
  const section = classes.find(({ id }) => id === next.sectionId);
  if (!section) return next;
  if (chosen.sectionId) return { ...next, branchId: section.branchId };
  return section.branchId === next.branchId ? next : { ...next, sectionId: '' };
}

export const isComplete = (form: Admission) =>
  !!form.dateOfBirth &&
  !!form.branchId &&
  !!form.gradeLevelId &&
  [form.firstName, form.grandfatherName, form.guardianFirstName, form.guardianLastName, form.phone].every(
    text => text.trim(),
  );

const unlessBlank = (text: string) => text.trim() || undefined;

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
