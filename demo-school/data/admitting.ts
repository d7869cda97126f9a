/*
 * Records a decision on an application and, once a place is offered, makes a pupil of the child.
 * Both functions change the application object in place and then add to its timeline through
 * applicationsOf(school).note. An ACCEPT decision sets the status that enrolApplicant demands, so
 * deciding has to come first.
 */
import { find, refuse, type School } from '../area';
import { issueLogin } from './accounts';
import { applicationsOf, type Application } from './applications';
import { enrol, welcomeGuardians } from './enrolment';

const DECIDED = { ACCEPT: 'ACCEPTED', WAITLIST: 'WAITLISTED', REJECT: 'REJECTED' } as const;

export function decide(
  school: School,
  application: Application,
  given: { decision: keyof typeof DECIDED; reason: string; offerExpiresOn?: string },
) {
  const { decision, reason, offerExpiresOn = null } = given;
  // A decision without an expiry date writes null, so the date of an earlier offer does not
  // outlive a second decision.
  Object.assign(application, {
    status: DECIDED[decision],
    decision,
    decidedAt: school.now().toISOString(),
    decisionReason: reason,
    offerExpiresOn,
  });
  applicationsOf(school).note(application, DECIDED[decision], reason);
}

/** Makes a pupil of a child who has been offered a place. */
export function enrolApplicant(
  school: School,
  application: Application,
  given: {
    sectionId?: string | null;
    enrolledOn: string;
    createGuardianAccount: boolean;
    createStudentAccount: boolean;
  },
) {
  const { records } = school;
  const { answers, gradeLevelId, status } = application;
  if (status !== 'ACCEPTED') refuse('CONFLICT', 'No place has been offered.');
  const section = given.sectionId ? find(records.sections, given.sectionId, 'class') : undefined;
  if (section && section.gradeId !== gradeLevelId) {
    refuse('VALIDATION_FAILED', `${section.name} is a class of another year group.`);
  }
  const relation = answers.guardianRelationship ?? 'OTHER';
  // The first word becomes the guardian's first name and the rest the last name: "Sara Ali Omar"
  // gives "Sara" and "Ali Omar", while plain "Sara" borrows the child's last name. Without a
  // guardian's name, any relation but MOTHER falls back to the father's.
  const [firstName, ...names] = (
    answers.guardianName ??
    (relation === 'MOTHER' ? answers.motherName : answers.fatherName) ??
    answers.middleName ??
    answers.lastName
  ).split(' ');
  const pupil = enrol(
    school,
    {
      firstName: answers.firstName,
      middleName: answers.middleName,
      lastName: answers.lastName,
      gender: answers.gender === 'FEMALE' ? 'FEMALE' : 'MALE',
      dateOfBirth: answers.dateOfBirth,
      gradeId: gradeLevelId,
      sectionId: section?.id ?? '',
      admittedOn: given.enrolledOn,
      hasSpecialNeeds: answers.hasSpecialNeeds,
      address: answers.address ?? null,
    },
    [
      {
        firstName,
        lastName: names.join(' ') || answers.lastName,
        gender: ['MOTHER', 'AUNT'].includes(relation) ? 'FEMALE' : 'MALE',
        phone: answers.contactPhone,
        email: answers.contactEmail,
        relation,
      },
    ],
  );
  if (given.createGuardianAccount) welcomeGuardians(school, pupil);
  const loginPassword = given.createStudentAccount
    ? issueLogin(records, pupil, { role: 'STUDENT', name: pupil.studentNumber })
    : undefined;
  // Moving on from ACCEPTED makes a second call end in CONFLICT; placesLeft counts ENROLLED too,
  // so the seat stays taken.
  application.status = 'ENROLLED';
  application.studentId = pupil.id;
  applicationsOf(school).note(application, 'ENROLLED');
  return { studentId: pupil.id, studentNumber: pupil.studentNumber, loginPassword };
}
