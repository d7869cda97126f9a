/*
 * Gives the admissions office its summary figures, its searchable list and two bulk actions over
 * many applications. Reading routes filter the shared applications array. The bulk routes go
 * through one helper that turns ids into applications and hands them to decide or enrolApplicant,
 * where the actual change is made.
 */
import { applicationQuerySchema, decideApplicationsSchema, enrolApplicationsSchema } from '@/schemas';
import { fields, find, forEachOf, matches, pageOf, refuse, type Area } from '../../area';
import { applicationsOf, childNameOf, type Application } from '../../data/applications';
import { decide, enrolApplicant } from '../../data/admitting';

/**
 * The statuses in which a bulk decision is still possible. Drafts are left out, as are
 * applications already accepted, rejected or enrolled.
 */
const WAITING: readonly string[] = [
  'SUBMITTED',
  'UNDER_REVIEW',
  'DOCUMENTS_REQUIRED',
  'INTERVIEW_SCHEDULED',
  'WAITLISTED',
];

/** The admissions office: what families have sent, and the decisions about many at once. */
const desk: Area = school => {
  const { records, get, post } = school;
  const { applications } = applicationsOf(school);

  get('/admissions/summary', { query: fields('cycleId'), can: 'admission:view' }, ({ query }) => {
    // Drafts have not been sent, so they stay out of the figures. Without a cycleId the figures
    // cover the intakes together.
    const sent = applications.filter(
      ({ cycleId, status }) => status !== 'DRAFT' && (!query.cycleId || cycleId === query.cycleId),
    );
    const count = (...statuses: string[]) => sent.filter(({ status }) => statuses.includes(status)).length;
    // An enrolled applicant no longer has the status ACCEPTED, so both are added to get those who
    // were offered a place. With 30 accepted and 10 enrolled the rate is 1000 / 40 = 25 percent;
    // with no offers it is 0 instead of a division by zero.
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

  // A filter that was not given lets everything through. The search looks at the child's name, the
  // application number and the contact phone.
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

  // Tells forEachOf how to find an application by id, what to call it and what to do with it.
  const forEach = (ids: string[], step: (application: Application) => void) =>
    forEachOf(ids, id => find(applications, id, 'application'), childNameOf, step);

  post(
    '/admissions/applications/decide',
    { can: ['admission:approve', 'FULL'], reason: true, body: decideApplicationsSchema },
    ({ body: { ids, ...given } }) =>
      forEach(ids, application => {
        // Tested for one application at a time, because a single list can mix waiting and decided
        // ones.
        if (!WAITING.includes(application.status)) refuse('CONFLICT', 'It has been decided already.');
        decide(school, application, given);
      }),
  );

  // The step returns nothing, so void drops the student that enrolApplicant gives back.
  post(
    '/admissions/applications/enrol',
    { can: ['admission:approve', 'FULL'], body: enrolApplicationsSchema },
    ({ body }) => forEach(body.ids, application => void enrolApplicant(school, application, body)),
  );
};

export default desk;
