/*
 * Builds one pupil's report card for a term, either as data or as printable HTML. Both routes go
 * through detailOf, which finds the pupil, checks that the account may see the class, loads the
 * cards of the whole class and picks the pupil's own. Staff remarks are held in a map beside the
 * computed cards and joined to them on reading, so a remark shows up the next time the card is
 * asked for.
 */
import type { ConductRating } from '@/domain';
import { rankByScore } from '@/domain/calculations';
import { commentOnResultSchema } from '@/schemas';
import { find, refuse, type Area } from '../area';
import { drawCard } from '../data/printedCard';
import { reportCardsOf } from '../data/reportCards';
import type { Account } from '../data/records';
import { accountIdOf, classesOf } from './academic';

interface Remarks {
  classTeacherComment: string | null;
  principalComment: string | null;
  conduct: ConductRating | null;
}

/**
 * Shared by the cards without remarks. It is spread into new objects and not changed itself, so
 * one card's remarks cannot leak into another.
 */
const NO_REMARKS: Remarks = { classTeacherComment: null, principalComment: null, conduct: null };

/** Single report cards: what stands on them, what staff add, and how they are printed. */
const cards: Area = school => {
  const { records, now, get, patch } = school;
  // Keyed by card id, not by enrolment id, though the reading routes take an enrolment id.
  const remarks = new Map<string, Remarks>();

  const detailOf = (account: Account, enrolmentId: string, termId: string) => {
    const pupil =
      records.pupils.find(entry => entry.enrolmentId === enrolmentId) ??
      refuse('NOT_FOUND', 'There is no such pupil.');
    const section = find(records.sections, pupil.sectionId);
    // includes compares by identity, so this works as long as classesOf hands out the section
    // objects of records and not copies.
    if (!classesOf(records, account).includes(section)) {
      refuse('FORBIDDEN', 'This is not one of your classes.');
    }
    // The whole class is needed even for one card: classSize and the subject ranks are drawn from
    // it.
    const inClass = reportCardsOf(school, section.id, termId);
    const { subjects, ...card } =
      inClass.find(entry => entry.enrollmentId === enrolmentId) ??
      refuse('NOT_FOUND', 'There are no results for this card yet.');
    const year = records.years.find(({ terms }) => terms.some(({ id }) => id === termId))!;
    const { name, startsOn, endsOn } = find(year.terms, termId);
    // Gathers one subject's marks across the class; cards without that subject add nothing. If 12
    // of 30 cards carry it, the rank is among 12 while classSize stays 30. It is called for
    // subjects on the pupil's own card, so the pupil's mark is in the list and the lookup finds
    // it.
    const rankIn = (subjectId: string) => {
      const marks = inClass.flatMap(({ subjects: all, studentId }) =>
        all
          .filter(result => result.subjectId === subjectId)
          .map(({ finalPercent }) => ({ studentId, finalPercent })),
      );
      return rankByScore(marks, ({ finalPercent }) => finalPercent).find(
        ({ entry }) => entry.studentId === pupil.id,
      )!.rank;
    };
    // The remarks are spread after the card, so they win over card fields of the same name.
    return {
      card: {
        ...card,
        ...(remarks.get(card.id) ?? NO_REMARKS),
        student: {
          firstName: pupil.firstName,
          middleName: pupil.middleName,
          lastName: pupil.lastName,
          fullNameAmharic: pupil.amharicName,
          studentNumber: pupil.studentNumber,
          dateOfBirth: pupil.dateOfBirth,
        },
        section: { name: section.name, classTeacherId: accountIdOf(records, section.classTeacherId) },
        classSize: inClass.length,
        publishedAt: card.status === 'PUBLISHED' ? now().toISOString() : null,
      },
      subjects: subjects.map(subject => ({ ...subject, subjectRank: rankIn(subject.subjectId) })),
      term: { name, startsOn, endsOn, academicYear: { label: year.label } },
      school: { name: records.school.name },
    };
  };

  get('/gradebook/cards/:enrolmentId', { can: 'gradebook:view' }, ({ account, params, query }) =>
    detailOf(account, params.enrolmentId, query.termId),
  );

  get('/gradebook/cards/:enrolmentId/print', { can: 'gradebook:view' }, ({ account, params, query }) => {
    // One of these roles is enough. The flag both steers the drawing and goes back to the caller
    // with the HTML.
    const original = account.roles.some(role => ['REGISTRAR', 'PRINCIPAL', 'SCHOOL_OWNER'].includes(role));
    return { html: drawCard(detailOf(account, params.enrolmentId, query.termId), original), original };
  });

  patch(
    '/gradebook/cards/:id',
    { can: 'gradebook:update', body: commentOnResultSchema },
    ({ params, body }) => {
      // Fields absent from the body keep their earlier value: a conduct saved first survives a
      // later save of just the principal's comment.
      remarks.set(params.id, { ...(remarks.get(params.id) ?? NO_REMARKS), ...body });
      return {};
    },
  );
};

export default cards;
