/*
 * Gives tutors their own home page and profile and lets them send in their application. Each
 * handler finds the tutor by the calling account, so the request never says whose data is meant.
 * Profile changes are written into the tutor's facts, and submitting moves a DRAFT or REJECTED
 * tutor to SUBMITTED once missingIn finds nothing.
 */
import { fields, refuse, type Area } from '../../area';
import { tutoringOf } from '../../data/tutoring';
import { fileOf, missingIn, tutorWith, type Tutor, type TutorFacts } from '../../data/tutors';

/** What a tutor sees and tells of their own teaching. */
const tutors: Area = school => {
  const { now, get, post, put } = school;
  const books = tutoringOf(school);

  const profile = ({ status, facts }: Tutor) => {
    // The four file ids are swapped for what fileOf makes of them. All other facts pass through,
    // so one added later reaches the client unless it is taken out here.
    const { photoFileId, nationalIdFileId, studentIdFileId, certificateFileId, ...rest } = facts;
    return {
      status,
      ...rest,
      photo: fileOf(school, photoFileId),
      nationalId: fileOf(school, nationalIdFileId),
      studentId: fileOf(school, studentIdFileId),
      certificate: fileOf(school, certificateFileId),
    };
  };

  get('/tutoring/tutor/home', ({ account }) => {
    const tutor = tutorWith(books.tutors, account.id);
    const { id, status, interview, reviewNote } = tutor;
    // The first seven characters are year and month in UTC, which serve as a prefix for startsAt.
    const month = now().toISOString().slice(0, 7);
    // Scheduled lessons whose time has not come yet; only their number is shown.
    const upcoming = books.lessonsOf(
      id,
      lesson => lesson.status === 'SCHEDULED' && !books.hasStarted(lesson),
    );
    // Lessons that are DONE count as waiting until the family confirms them. Those CONFIRMED count
    // for this month by the day they start, not by the day they were confirmed.
    return {
      profile: { status, interview, reviewNote, missing: missingIn(tutor) },
      earnings: {
        due: books.owedTo(id).amount,
        waiting: books.lessonsOf(id, lesson => lesson.status === 'DONE').amount,
        thisMonth: books.lessonsOf(
          id,
          lesson => lesson.status === 'CONFIRMED' && lesson.startsAt.startsWith(month),
        ).amount,
        upcoming: upcoming.ids.length,
      },
      payouts: books.payouts.filter(({ tutorId }) => tutorId === id),
      bookings: books.bookings
        .filter(({ tutorId }) => tutorId === id)
        .map(booking => books.summary(booking, 'TUTOR')),
    };
  });

  get('/tutoring/tutor/profile', ({ account }) => profile(tutorWith(books.tutors, account.id)));
  // The accepted keys are read from the first tutor's facts when the area is set up, so there has
  // to be a tutor by then whose facts hold every key that can be edited.
  put(
    '/tutoring/tutor/profile',
    { body: fields(...Object.keys(books.tutors[0].facts)) },
    ({ account, body }) => {
      const tutor = tutorWith(books.tutors, account.id);
      const changes = body as Partial<TutorFacts>;
      // Both ends are allowed, so 100 and 1000 pass and 99 does not. A change that leaves the rate
      // out is not checked.
      if (changes.hourlyRate && (changes.hourlyRate < 100 || changes.hourlyRate > 1000)) {
        const message = 'Ask for something between 100 and 1,000 birr an hour.';
        refuse('VALIDATION_FAILED', message, [{ field: 'hourlyRate', message }]);
      }
      // Facts that were not sent keep their values.
      Object.assign(tutor.facts, changes);
      return profile(tutor);
    },
  );
  post('/tutoring/tutor/profile/submit', ({ account }) => {
    const tutor = tutorWith(books.tutors, account.id);
    // A rejected tutor may apply again after making changes.
    if (!['DRAFT', 'REJECTED'].includes(tutor.status))
      refuse('CONFLICT', 'Your application was sent already.');
    if (missingIn(tutor).length) refuse('VALIDATION_FAILED', 'Something is still missing.');
    tutor.status = 'SUBMITTED';
  });
};

export default tutors;
