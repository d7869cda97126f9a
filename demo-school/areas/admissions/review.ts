/*
 * Handles a single application from reading it to enrolling the child. Most steps fetch it through
 * open, which turns away drafts and finished applications, then set the new status and add a note
 * to its history. Decisions and enrolment are handed to the shared helpers that the bulk routes
 * use as well, so the effects are the same on both ways.
 */
import {
  decideApplicationSchema,
  enrolApplicationSchema,
  requestInformationSchema,
  scheduleInterviewSchema,
  verifyDocumentSchema,
} from '@/schemas';
import { find, refuse, type Area } from '../../area';
import { decide, enrolApplicant } from '../../data/admitting';
import { applicationsOf, childNameOf } from '../../data/applications';

/**
 * Statuses after which open refuses. ACCEPTED is not among them, so an accepted application still
 * gets through.
 */
const FINISHED: readonly string[] = ['REJECTED', 'WITHDRAWN', 'ENROLLED'];
/**
 * Shared by the routes that need only the right to update; as const keeps the pair as literal
 * values for the route options.
 */
const mayReview = { can: ['admission:update', 'FULL'] } as const;

/** What the office does about one application. */
const review: Area = school => {
  const { records, now, get, post } = school;
  const { intakes, applications, note } = applicationsOf(school);
  const withId = (id: string) => find(applications, id, 'application');
  // Returns the application or refuses, so a caller can use the result at once. Use withId where
  // the status does not matter.
  const open = (id: string) => {
    const application = withId(id);
    return application.status === 'DRAFT' || FINISHED.includes(application.status)
      ? refuse('CONFLICT', 'Nothing more can be done about this application.')
      : application;
  };

  get('/admissions/applications/:id', { can: 'admission:view' }, ({ params }) => {
    const application = withId(params.id);
    // The tracking code is taken out so that the answer does not carry it. The rest is spread
    // after the answers, so the application's own id or status wins if an answer has the same
    // name.
    const { answers, cycleId, gradeLevelId, trackingCode: _, ...rest } = application;
    return {
      ...answers,
      ...rest,
      studentName: childNameOf(application),
      cycle: { name: find(intakes, cycleId).name },
      gradeLevel: { name: find(records.grades, gradeLevelId).name },
    };
  });

  post('/admissions/applications/:id/review', mayReview, ({ params }) => {
    const application = open(params.id);
    // Narrower than open: only an application nobody has started on may move to UNDER_REVIEW, so a
    // second click does not add a second note.
    if (application.status !== 'SUBMITTED') refuse('CONFLICT', 'Somebody is reading it already.');
    application.status = 'UNDER_REVIEW';
    note(application, 'REVIEW_STARTED');
  });

  post(
    '/admissions/applications/:id/documents/:documentId/verify',
    { ...mayReview, body: verifyDocumentSchema },
    ({ params, body: { status, rejectionReason = null } }) => {
      // Uses withId, so documents can be marked whatever the status of the application.
      const application = withId(params.id);
      const document = find(application.documents, params.documentId, 'document');
      // Any status but VERIFIED clears the time, and a missing reason becomes null. Verifying a
      // document that was rejected before thus wipes the old reason.
      const verifiedAt = status === 'VERIFIED' ? now().toISOString() : null;
      Object.assign(document, { status, rejectionReason, verifiedAt });
      // The history gets an entry only when a reason was given; a verification without one leaves
      // no note.
      if (rejectionReason) note(application, 'DOCUMENT_REJECTED', rejectionReason);
    },
  );

  post(
    '/admissions/applications/:id/request-information',
    { ...mayReview, body: requestInformationSchema },
    ({ params, body }) => {
      const application = open(params.id);
      application.status = 'DOCUMENTS_REQUIRED';
      note(application, 'INFORMATION_REQUESTED', body.message);
    },
  );

  post(
    '/admissions/applications/:id/interview',
    { ...mayReview, body: scheduleInterviewSchema },
    ({ params, body }) => {
      const application = open(params.id);
      application.status = 'INTERVIEW_SCHEDULED';
      application.interviewAt = body.interviewAt;
      note(application, 'INTERVIEW_SCHEDULED', body.note);
    },
  );

  // The argument open(params.id) is evaluated first, so a draft or finished application is refused
  // before decide runs.
  post(
    '/admissions/applications/:id/decide',
    { can: ['admission:approve', 'FULL'], reason: true, body: decideApplicationSchema },
    ({ params, body }) => decide(school, open(params.id), body),
  );

  // The lookup does not test the status; any such check is left to enrolApplicant. The new student
  // is returned under its own key.
  post(
    '/admissions/applications/:id/enrol',
    { can: ['admission:approve', 'FULL'], body: enrolApplicationSchema },
    ({ params, body }) => ({ student: enrolApplicant(school, withId(params.id), body) }),
  );
};

export default review;
