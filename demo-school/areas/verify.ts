/*
 * Answers two open lookups in which the code printed on a paper is exchanged for a short account
 * of it. A report card's code is worked out again from pupil and term and compared, while an
 * issued document carries its code on record. Both end in NOT_FOUND when nothing fits.
 */
import { refuse, type Area } from '../area';
import { documentsOf } from '../data/documents';
import { idOf } from '../data/ids';
import { marksOf } from '../data/marks';
import { fullName } from '../data/people';
import { reportCardsOf } from '../data/reportCards';
import { termsOf } from '../data/years';

/** What the school tells anybody who holds one of its papers. */
const verify: Area = school => {
  const { records, get } = school;

  get('/verify/report-card/:code', { open: true }, ({ params }) => {
    // Capitals in the typed code make no difference, provided that idOf gives lower case.
    const code = params.code.toLowerCase();
    for (const pupil of records.pupils) {
      // The id is made from enrolment and term, and the code need only be its beginning. The first
      // pupil with a term that fits is taken.
      const term = termsOf(records).find(({ id }) =>
        idOf('report card', `${pupil.enrolmentId} ${id}`).startsWith(code),
      );
      // A code under eight characters never counts, since a short beginning could fit several
      // cards.
      if (!term || code.length < 8) continue;
      const sectionId = marksOf(school).classWithResults(pupil, term.id);
      // The code has found its pupil, so looking at others is pointless and the search ends in the
      // refusal below.
      if (!sectionId) break;
      const inClass = reportCardsOf(school, sectionId, term.id);
      // A card that is not published gets the same answer as a code that does not exist.
      const card = inClass.find(({ studentId, status }) => studentId === pupil.id && status === 'PUBLISHED');
      if (!card) break;
      // Named one by one, so the other contents of the card stay out of this open answer.
      const { averagePercent, gpa, classRank, subjectsPassed, subjectsTotal } = card;
      return {
        ...{ averagePercent, gpa, classRank, subjectsPassed, subjectsTotal },
        school: { name: records.school.name, where: 'Addis Ababa' },
        student: {
          name: fullName(pupil),
          nameAmharic: pupil.amharicName,
          studentNumber: pupil.studentNumber,
        },
        class: records.sections.find(({ id }) => id === sectionId)?.name,
        classSize: inClass.length,
        publishedAt: term.endsOn,
      };
    }
    return refuse('NOT_FOUND', 'There is no such report card.');
  });

  get('/documents/verify/:code', { open: true }, ({ params }) => {
    const document =
      documentsOf(school).issued.find(
        ({ verificationCode }) => verificationCode === params.code.toUpperCase(),
      ) ?? refuse('NOT_FOUND', 'There is no such document.');
    const { title, reference, issuedAt, revokedAt, revokedReason, studentId, staffId } = document;
    // A document belongs to a pupil or to a member of staff, so one search covers both. If neither
    // is found, a dash stands for the name.
    const person = [...records.pupils, ...records.staff].find(({ id }) => id === studentId || id === staffId);
    // A withdrawn document is still found; it comes back as not valid, with the day and the
    // reason.
    return {
      ...{ title, reference, valid: !revokedAt, schoolName: records.school.name },
      subjectName: person ? fullName(person) : '—',
      issuedOn: issuedAt,
      withdrawnOn: revokedAt,
      withdrawnBecause: revokedReason,
    };
  });
};

export default verify;
