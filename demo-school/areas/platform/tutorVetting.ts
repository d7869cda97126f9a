/*
 * Takes tutors through the checks of the service's team: listing them, reading a full application,
 * setting an interview, deciding, and hiding reviews. The tutors, bookings and payouts come from
 * the books that `tutoringOf` gives, and changes are written onto those same records. What a
 * decision may do is read from the DECISIONS table, so a new one needs an entry there and no new
 * route.
 */
import { fields, find, refuse, type Area } from '../../area';
import { tutoringOf } from '../../data/tutoring';
import { fileOf, missingIn, shownName, type Tutor } from '../../data/tutors';

/** In which state a decision can be taken, and where it leads. */
const DECISIONS: Record<string, { from: Tutor['status'][]; to: Tutor['status'] }> = {
  APPROVE: { from: ['SUBMITTED', 'INTERVIEW'], to: 'APPROVED' },
  RETURN: { from: ['SUBMITTED', 'INTERVIEW'], to: 'DRAFT' },
  REJECT: { from: ['SUBMITTED', 'INTERVIEW'], to: 'REJECTED' },
  SUSPEND: { from: ['APPROVED'], to: 'SUSPENDED' },
  REINSTATE: { from: ['SUSPENDED'], to: 'APPROVED' },
};

/** How the service's team gets to know tutors before it lets them near a family. */
const tutorVetting: Area = school => {
  const { get, post, patch } = school;
  const books = tutoringOf(school);
  const { tutors, bookings, payouts } = books;
  const views = { can: 'platform:view' } as const;
  const manages = { can: 'platform:manage' } as const;

  const application = (tutor: Tutor) => {
    // The account and the rating figures are taken out here so that they do not reach the answer.
    // The facts are then spread flat beside the other fields, and win where a name occurs in both.
    const { id, facts, accountId: _, ratingCount: _count, ratingAvg: _average, ...rest } = tutor;
    return {
      id,
      ...rest,
      ...facts,
      missing: missingIn(tutor),
      photo: fileOf(school, facts.photoFileId),
      nationalId: fileOf(school, facts.nationalIdFileId),
      studentId: fileOf(school, facts.studentIdFileId),
      certificate: fileOf(school, facts.certificateFileId),
      bookings: bookings.filter(({ tutorId }) => tutorId === id),
      payouts: payouts.filter(({ tutorId }) => tutorId === id),
    };
  };

  // The list carries only how many things are missing; the single application names them.
  get('/platform/tutoring/tutors', { ...views, query: fields('status') }, ({ query }) =>
    tutors
      .filter(({ status }) => !query.status || status === query.status)
      .map(tutor => ({
        id: tutor.id,
        name: `${tutor.firstName} ${tutor.lastName}`,
        photoUrl: books.card(tutor).photoUrl,
        subjects: tutor.facts.subjects,
        interviewAt: tutor.interview?.at ?? null,
        missing: missingIn(tutor).length,
        status: tutor.status,
      })),
  );
  get('/platform/tutoring/tutors/:id', views, ({ params }) => application(find(tutors, params.id!, 'tutor')));

  post(
    '/platform/tutoring/tutors/:id/interview',
    { ...manages, body: fields('at', 'mode', 'place') },
    ({ params, body }) => {
      const tutor = find(tutors, params.id!, 'tutor');
      // A tutor already at INTERVIEW is let through, so an appointment can be moved; the new one
      // replaces the old one whole.
      if (!['SUBMITTED', 'INTERVIEW'].includes(tutor.status))
        refuse('CONFLICT', 'This tutor is not being checked.');
      return application(
        Object.assign(tutor, {
          status: 'INTERVIEW',
          interview: { at: body.at, mode: body.mode, place: body.place },
        }),
      );
    },
  );
  post(
    '/platform/tutoring/tutors/:id/decide',
    { ...manages, body: fields('decision', 'note', 'interviewNotes') },
    ({ params, body }) => {
      const tutor = find(tutors, params.id!, 'tutor');
      // An unknown decision is refused before the tutor's status is looked at.
      const decision = DECISIONS[body.decision] ?? refuse('VALIDATION_FAILED', 'There is no such decision.');
      // The table decides by the present status: SUSPEND needs APPROVED, so it is refused for a
      // tutor who is only SUBMITTED. A decision sent twice fails here as well, because the first
      // one moved the status on.
      if (!decision.from.includes(tutor.status)) refuse('CONFLICT', 'This was decided already.');
      // Asked for APPROVE alone, since an incomplete application may still be returned or
      // rejected.
      if (body.decision === 'APPROVE' && missingIn(tutor).length) {
        refuse('CONFLICT', `${shownName(tutor)} has not given everything yet.`);
      }
      // Interview notes that are not sent are kept, while the review note is overwritten by each
      // decision.
      return application(
        Object.assign(tutor, {
          status: decision.to,
          reviewNote: body.note,
          interviewNotes: body.interviewNotes ?? tutor.interviewNotes,
        }),
      );
    },
  );

  patch('/platform/tutoring/reviews/:id', { ...manages, body: fields('hidden') }, ({ params, body }) => {
    // Reviews live inside their tutors. flatMap builds a new list but holds the same review
    // objects, so the change reaches the tutor's own record.
    find(
      tutors.flatMap(({ reviews }) => reviews),
      params.id!,
      'review',
    ).hidden = body.hidden;
  });
};

export default tutorVetting;
