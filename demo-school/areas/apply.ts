/*
 * Serves the application routes that work without an account, from reading the open intake to
 * withdrawing. Starting an application puts a record into the shared applications list and answers
 * with its id and tracking code. The later routes look that record up through `opened`, or through
 * `editable` where the family changes its contents, and alter it in place. A record begins as
 * DRAFT, becomes SUBMITTED here and may end as WITHDRAWN; the other statuses are read here but set
 * elsewhere. Every handler checks the school's slug before it does anything else, directly or
 * through `opened`.
 */
import { randomInt, randomUUID } from 'node:crypto';
import {
  applicationDocumentTypeSchema,
  saveApplicationStepSchema,
  startApplicationSchema,
  submitApplicationSchema,
  withdrawApplicationSchema,
} from '@/schemas';
import { fields, find, nextNumber, refuse, type Area, type Call } from '../area';
import { applicationsOf, childNameOf, type Application } from '../data/applications';
import { filesOf } from '../data/files';
import { daysAfter } from '../data/moments';

/**
 * Statuses in which the family may still change its application. Submitting sets SUBMITTED, which
 * is not among them, so steps, documents and a second submit are refused until the status is one
 * of these again.
 */
const EDITABLE: readonly string[] = ['DRAFT', 'DOCUMENTS_REQUIRED', 'INTERVIEW_SCHEDULED'];

/** A family's application, made without an account. Its id and its tracking code together open it. */
const apply: Area = school => {
  const { records, now, get, post, remove } = school;
  const { intakes, applications, note, placesLeft } = applicationsOf(school);
  const files = filesOf(school);
  // Worked out anew on each call, so an intake can open or close while the school is running. Both
  // ends of the period count: on the closing day itself applications are still taken.
  const today = () => daysAfter(now(), 0);
  const openIntake = () =>
    intakes.find(
      ({ status, opensOn, closesOn }) => status === 'OPEN' && opensOn <= today() && today() <= closesOn,
    );
  // Callers go straight on after this check, so it depends on `refuse` not returning.
  const checkSchool = ({ request }: Call) => {
    if (request.headers.get('X-School-Slug') !== records.school.slug) {
      refuse('NOT_FOUND', 'There is no school with this address.');
    }
  };

  get('/apply/intake', { open: true }, call => {
    checkSchool(call);
    const intake = openIntake();
    if (!intake) return { cycle: null };
    return {
      cycle: {
        ...intake,
        seats: intake.seats.map(({ gradeLevelId, capacity }) => ({
          gradeLevel: { id: gradeLevelId, name: find(records.grades, gradeLevelId).name },
          capacity,
          remaining: placesLeft(intake, gradeLevelId),
        })),
      },
    };
  });

  // The answers are spread first, so the record's own fields win over an answer of the same name.
  // The cycle's id stays out of the reply, while the tracking code stays in, which is how the
  // family learns it after starting.
  const describe = ({ answers, cycleId, applicationNumber, ...application }: Application) => ({
    ...answers,
    ...application,
    applicationNumber,
    studentName: childNameOf({ answers, cycleId, applicationNumber, ...application }),
  });
  post('/apply', { open: true, body: startApplicationSchema }, call => {
    checkSchool(call);
    const { cycleId, gradeLevelId, ...answers } = call.body;
    const intake = find(intakes, cycleId, 'intake');
    // Compared by reference: the intake asked for has to be the very object that is open now. When
    // none is open, `openIntake` gives undefined and the comparison refuses as well.
    if (intake !== openIntake()) refuse('CONFLICT', 'Applications have closed.');
    if (!placesLeft(intake, gradeLevelId)) refuse('CONFLICT', 'That year group is full.');
    // The upper bound of `randomInt` is exclusive, so the number in the code runs from 100000 to
    // 999999 and has six digits throughout. The year group is kept on the record itself and not
    // among the answers, because places are counted by it.
    const application: Application = {
      id: randomUUID(),
      trackingCode: `SEL${randomInt(100_000, 1_000_000)}`,
      cycleId,
      gradeLevelId,
      status: 'DRAFT',
      completedStep: 1,
      answers,
      applicationNumber: null,
      submittedAt: null,
      decision: null,
      decidedAt: null,
      decisionReason: null,
      offerExpiresOn: null,
      interviewAt: null,
      studentId: null,
      documents: [],
      timeline: [],
    };
    applications.unshift(application);
    return describe(application);
  });

  /** Who knows the tracking code may go on with the application. */
  const byCode = fields('code');
  // An unknown id and a wrong code get the same refusal, so the reply does not tell which of the
  // two was wrong.
  const opened = (call: Call): Application => {
    checkSchool(call);
    const application = applications.find(({ id }) => id === call.params.id);
    return application && application.trackingCode === call.query.code
      ? application
      : refuse('NOT_FOUND', 'Application not found.');
  };
  const editable = (call: Call): Application => {
    const application = opened(call);
    return EDITABLE.includes(application.status)
      ? application
      : refuse('CONFLICT', 'The school has this application already.');
  };

  get('/apply/:id', { open: true, query: byCode }, call => describe(opened(call)));

  // Looks the application up by its code alone; the reply holds the id too, which the other routes
  // want next to the code.
  get('/apply/track/:code', { open: true }, call => {
    checkSchool(call);
    const application =
      applications.find(({ trackingCode }) => trackingCode === call.params.code) ??
      refuse('NOT_FOUND', 'Application not found.');
    const { cycleId, gradeLevelId, documents } = application;
    const intake = find(intakes, cycleId);
    // A rejected document counts as missing, one still pending as handed in. With one REJECTED and
    // one PENDING of the same type, nothing is outstanding for that type.
    const has = (type: string) =>
      documents.some(({ documentType, status }) => documentType === type && status !== 'REJECTED');
    return {
      ...describe(application),
      cycle: { name: intake.name },
      gradeLevel: { name: find(records.grades, gradeLevelId).name },
      outstandingDocuments: EDITABLE.includes(application.status)
        ? intake.requirements.filter(({ isRequired, documentType }) => isRequired && !has(documentType))
        : [],
    };
  });

  post('/apply/:id/steps', { open: true, query: byCode, body: saveApplicationStepSchema }, call => {
    const application = editable(call);
    const { step, data } = call.body;
    // A step that doesn't mention the year group keeps the present one. The remaining data is
    // merged into the answers, so keys that were not sent keep their earlier values.
    const { gradeLevelId = application.gradeLevelId, ...answers } = data as Partial<Application>;
    application.gradeLevelId = gradeLevelId;
    Object.assign(application.answers, answers);
    // Going back does not lose progress: saving step 2 after step 4 leaves 4.
    application.completedStep = Math.max(application.completedStep, step);
    return describe(application);
  });

  post('/apply/:id/documents/upload', { open: true, query: fields('code', 'type') }, call => {
    const application = editable(call);
    // The type comes from the query, as the body is the uploaded form. It is checked before the
    // file is received, so an unknown type stores nothing.
    const type = applicationDocumentTypeSchema.safeParse(call.query.type);
    if (!type.success) return refuse('VALIDATION_FAILED', 'The school asks for no such document.');
    const file = files.receive(call.form);
    application.documents.push({
      id: randomUUID(),
      documentType: type.data,
      status: 'PENDING',
      fileId: files.keep(file.name, file).id,
      rejectionReason: null,
      verifiedAt: null,
    });
  });

  remove('/apply/:id/documents/:documentId', { open: true, query: byCode }, call => {
    const { documents } = editable(call);
    // `indexOf` compares by reference and needs the very element that `find` hands back; with -1
    // `splice` would cut off the last document instead.
    documents.splice(documents.indexOf(find(documents, call.params.documentId, 'document')), 1);
  });

  post('/apply/:id/submit', { open: true, query: byCode, body: submitApplicationSchema }, call => {
    const application = editable(call);
    application.status = 'SUBMITTED';
    application.completedStep = 6;
    // An application can be submitted again, for example after DOCUMENTS_REQUIRED. `??=` then
    // keeps the first submission time and the number already given. For a new number, `flatMap`
    // leaves out applications that have none yet, since an empty array adds nothing.
    application.submittedAt ??= now().toISOString();
    application.applicationNumber ??= nextNumber(
      'APP',
      applications.flatMap(({ applicationNumber }) => applicationNumber ?? []),
    );
    note(application, 'SUBMITTED');
  });

  post('/apply/:id/withdraw', { open: true, query: byCode, body: withdrawApplicationSchema }, call => {
    // Uses `opened` and not `editable`, because a SUBMITTED application may be withdrawn although
    // it can't be edited. The list below names the statuses that rule it out.
    const application = opened(call);
    if (['DRAFT', 'REJECTED', 'WITHDRAWN', 'ENROLLED'].includes(application.status)) {
      refuse('CONFLICT', 'This application can no longer be withdrawn.');
    }
    application.status = 'WITHDRAWN';
    note(application, 'WITHDRAWN', call.body.reason);
  });

  // A demo reads every paper form the same way.
  post('/insight/read/application-form', { open: true }, call => {
    checkSchool(call);
    files.receive(call.form);
    // The year of birth follows the clock, so the child keeps a fitting age: in 2030 the date is
    // 2023-02-11.
    return {
      fields: {
        grade: 'GRADE-1',
        firstName: 'Liya',
        middleName: 'Samuel',
        lastName: 'Tesfaye',
        gender: 'FEMALE',
        dateOfBirth: `${now().getUTCFullYear() - 7}-02-11`,
        contactPhone: '0911 55 66 77',
      },
    };
  });
};

export default apply;
