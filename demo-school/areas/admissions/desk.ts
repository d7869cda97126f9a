import { applicationQuerySchema, decideApplicationsSchema, enrolApplicationsSchema } from '@/schemas';
import { find, matches, pageOf, Refusal, refuse, type Area } from '../../area';
import { applicationsOf, childNameOf, type Application } from '../../data/applications';
import { enrol, welcomeGuardians } from '../../data/enrolment';
import { issueLogin } from '../../data/accounts';

const DECIDED = { ACCEPT: 'ACCEPTED', WAITLIST: 'WAITLISTED', REJECT: 'REJECTED' } as const;
const WAITING: readonly string[] = [
  'SUBMITTED',
  'UNDER_REVIEW',
  'DOCUMENTS_REQUIRED',
  'INTERVIEW_SCHEDULED',
  'WAITLISTED',
];

/** The admissions office: what families have sent, and the decisions about many at once. */
const desk: Area = school => {
  const { records, now, get, post } = school;
  const { intakes, applications, note } = applicationsOf(school);

  get('/admissions/cycles', { can: 'admission:view' }, () => ({
    items: intakes.map(intake => ({
      ...intake,
      seats: intake.seats.map(seat => ({ ...seat, gradeLevel: find(records.grades, seat.gradeLevelId) })),
    })),
  }));

  get('/admissions/summary', { can: 'admission:view' }, ({ query }) => {
    const sent = applications.filter(
      ({ cycleId, status }) => status !== 'DRAFT' && (!query.cycleId || cycleId === query.cycleId),
    );
    const count = (...statuses: string[]) => sent.filter(({ status }) => statuses.includes(status)).length;
    const offered = count('ACCEPTED', 'ENROLLED');
    return {
      total: sent.length,
      pending: count('SUBMITTED', 'UNDER_REVIEW'),
      accepted: count('ACCEPTED'),
      enrolled: count('ENROLLED'),
      waitlisted: count('WAITLISTED'),
      conversionRate: offered ? Math.round((100 * count('ENROLLED')) / offered) : 0,
    };
  });

  get('/admissions/applications', { can: 'admission:view', query: applicationQuerySchema }, ({ query }) =>
    pageOf(
      applications
        .filter(
          application =>
            (!query.cycleId || application.cycleId === query.cycleId) &&
            (!query.gradeLevelId || application.gradeLevelId === query.gradeLevelId) &&
            (!query.status || application.status === query.status) &&
            matches(
              query.search,
              childNameOf(application),
              application.applicationNumber,
              application.answers.contactPhone,
            ),
        )
        .map(application => {
          const { id, applicationNumber, submittedAt, status, answers, gradeLevelId } = application;
          return {
            ...{ id, applicationNumber, submittedAt, status },
            studentName: childNameOf(application),
            contactPhone: answers.contactPhone,
            gradeLevel: { name: find(records.grades, gradeLevelId).name },
          };
        }),
      query,
    ),
  );

  /** Does it for each; what is refused for one child stops no other. */
  const forEach = (ids: string[], step: (application: Application) => void) => {
    const failed = ids.flatMap(id => {
      const application = find(applications, id, 'application');
      try {
        step(application);
        return [];
      } catch (problem) {
        if (!(problem instanceof Refusal)) throw problem;
        return { name: childNameOf(application), reason: problem.message };
      }
    });
    return { succeeded: ids.length - failed.length, failed };
  };

  post(
    '/admissions/applications/decide',
    { can: ['admission:approve', 'FULL'], reason: true, body: decideApplicationsSchema },
    ({ body: { ids, decision, reason, offerExpiresOn } }) =>
      forEach(ids, application => {
        if (!WAITING.includes(application.status)) refuse('CONFLICT', 'It has been decided already.');
        Object.assign(application, {
          status: DECIDED[decision],
          decision,
          decidedAt: now().toISOString(),
          decisionReason: reason,
          offerExpiresOn: offerExpiresOn ?? null,
        });
        note(application, DECIDED[decision], reason);
      }),
  );

  post(
    '/admissions/applications/enrol',
    { can: ['admission:approve', 'FULL'], body: enrolApplicationsSchema },
    ({ body }) => forEach(body.ids, application => void enrolApplicant(application, body)),
  );

  const enrolApplicant = (
    application: Application,
    given: {
      sectionId?: string | null;
      enrolledOn: string;
      createGuardianAccount: boolean;
      createStudentAccount: boolean;
    },
  ) => {
    const { answers, gradeLevelId, status } = application;
    if (status !== 'ACCEPTED') refuse('CONFLICT', 'No place has been offered.');
    const section = given.sectionId ? find(records.sections, given.sectionId, 'class') : undefined;
    if (section && section.gradeId !== gradeLevelId) {
      refuse('VALIDATION_FAILED', `${section.name} is a class of another year group.`);
    }
    const relation = answers.guardianRelationship ?? 'OTHER';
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
    application.status = 'ENROLLED';
    application.studentId = pupil.id;
    note(application, 'ENROLLED');
    return { studentId: pupil.id, studentNumber: pupil.studentNumber, loginPassword };
  };
};

export default desk;
