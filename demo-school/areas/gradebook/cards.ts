/*
 * Builds a single report card for one enrolment and term, prints it as HTML, and stores the
 * remarks that staff add. The three routes all go through detailOf, which checks access, gathers
 * the class's cards and works out subject ranks. Two maps live as long as the area: remarks by
 * card id, and places, which remembers the enrolment and term behind a card id. Remarks are saved
 * by card id alone, so a card has to be opened before anything can be written on it.
 */
import type { ConductRating } from '@/domain';
import { rankByScore } from '@/domain/calculations';
import { commentOnResultSchema } from '@/schemas';
import { fields, find, may, refuse, type Area } from '../../area';
import { accountIdOf, type Account } from '../../data/accounts';
import { classesOf } from '../../data/classes';
import { marksOf } from '../../data/marks';
import { drawCard } from '../../data/printedCard';
import { childrenOf } from '../../data/pupils';
import { reportCardDesignsOf } from '../../data/reportCardDesigns';
import { reportCardsOf } from '../../data/reportCards';

interface Remarks {
  classTeacherComment: string | null;
  principalComment: string | null;
  conduct: ConductRating | null;
}

/**
 * One object shared by the cards without remarks, so it is spread into new objects and must not be
 * changed in place.
 */
const NO_REMARKS: Remarks = { classTeacherComment: null, principalComment: null, conduct: null };

/** What was written on the cards that went home before anybody opened the demo school. */
const earlierRemarks = (average: number): Remarks =>
  average >= 75
    ? {
        classTeacherComment: 'Works with care and helps others. Keep it up.',
        principalComment: 'A very good term. We are proud of you.',
        conduct: 'EXCELLENT',
      }
    : {
        classTeacherComment: 'Joins in well in class. More reading at home will lift the marks.',
        principalComment: 'A steady term. Aim higher in the next one.',
        conduct: 'GOOD',
      };

/** Single report cards: what stands on them, what staff add, and how they are printed. */
const cards: Area = school => {
  const { records, now, get, patch } = school;
  const remarks = new Map<string, Remarks>();
  /** Whose card of which term each card is that somebody has opened. */
  const places = new Map<string, [enrolmentId: string, termId: string]>();

  // Finds the pupil, the class and the card in that order, refusing at the first that fails. It
  // also fills places, which the patch route depends on.
  const detailOf = (account: Account, enrolmentId: string, termId: string) => {
    const isFamily = account.roles.some(role => role === 'PARENT' || role === 'STUDENT');
    // Families search only among their own children, so another pupil's enrolment id gets the same
    // answer as one that does not exist.
    const pupil =
      (isFamily ? childrenOf(records, account) : records.pupils).find(
        entry => entry.enrolmentId === enrolmentId,
      ) ?? refuse('NOT_FOUND', 'There is no such pupil.');
    // The card belongs to the class in which the pupil has results for this term, which need not
    // be the present one. The check below therefore accepts staff of either class.
    const section = find(records.sections, marksOf(school).classWithResults(pupil, termId) ?? '', 'card');
    const classes = classesOf(records, account, records.sections).map(({ id }) => id);
    if (!classes.includes(section.id) && !classes.includes(pupil.sectionId)) {
      refuse('FORBIDDEN', 'This is not one of your classes.');
    }
    const inClass = reportCardsOf(school, section.id, termId, isFamily);
    const { subjects, ...card } =
      inClass.find(entry => entry.enrollmentId === enrolmentId) ??
      refuse('NOT_FOUND', 'There are no results for this card yet.');
    const year = records.years.find(({ terms }) => terms.some(({ id }) => id === termId))!;
    const { name, startsOn, endsOn } = find(year.terms, termId);
    places.set(card.id, [enrolmentId, termId]);
    const today = now().toISOString();
    // Ranks the pupil in one subject against the whole class, so every classmate's card is needed
    // and not just this one. The subject id comes from the pupil's own card, which is why the
    // lookup at the end finds an entry.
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
    // Remarks are spread after the card so that they win over its own fields. Saved ones come
    // first; failing that, a term that has ended gets stock remarks and a running one gets nulls.
    // In an ended term an average of 75 gives EXCELLENT and 74.9 gives GOOD. Dates are compared as
    // ISO text, which sorts in order of time.
    return {
      card: {
        ...card,
        ...(remarks.get(card.id) ??
          (endsOn < today ? earlierRemarks(Number(card.averagePercent)) : NO_REMARKS)),
        student: {
          firstName: pupil.firstName,
          middleName: pupil.middleName,
          lastName: pupil.lastName,
          fullNameAmharic: pupil.amharicName,
          studentNumber: pupil.studentNumber,
          dateOfBirth: pupil.dateOfBirth,
        },
        section: {
          name: section.name,
          classTeacherId: section.classTeacherId && accountIdOf(records, section.classTeacherId),
        },
        classSize: inClass.length,
        publishedAt: card.status !== 'PUBLISHED' ? null : endsOn < today ? `${endsOn}T13:00:00.000Z` : today,
      },
      subjects: subjects.map(subject => ({ ...subject, subjectRank: rankIn(subject.subjectId) })),
      term: { name, startsOn, endsOn, academicYear: { label: year.label } },
      school: { name: records.school.name },
    };
  };

  get(
    '/gradebook/cards/:enrolmentId',
    { query: fields('termId'), can: 'gradebook:view' },
    ({ account, params, query }) => detailOf(account, params.enrolmentId, query.termId),
  );

  get(
    '/gradebook/cards/:enrolmentId/print',
    { query: fields('termId'), can: 'gradebook:view' },
    ({ account, params, query }) => {
      const original = account.roles.some(role => ['REGISTRAR', 'PRINCIPAL', 'SCHOOL_OWNER'].includes(role));
      // Printing passes through the same access checks as reading, so nobody prints a card that
      // they could not open.
      const card = detailOf(account, params.enrolmentId, query.termId);
      return { html: drawCard(card, original, reportCardDesignsOf(school).designOf()), original };
    },
  );

  patch(
    '/gradebook/cards/:id',
    { can: 'gradebook:update', body: commentOnResultSchema },
    ({ account, params, body }) => {
      const place = places.get(params.id) ?? refuse('NOT_FOUND', 'There is no such card.');
      // Runs every check again for this account, since the card may have been put into places by
      // somebody else.
      const { card } = detailOf(account, ...place);
      if (card.status === 'PUBLISHED') refuse('GRADE_LOCKED', 'This card is with the family already.');
      const writesAll = may(account, 'gradebook:update', 'FULL');
      // Without full rights only the class teacher writes, and never the principal's remark: the
      // key alone is enough for a refusal, even with null in it. classTeacherId was turned into an
      // account id by detailOf, so it is compared with account.id.
      if (!writesAll && (card.section.classTeacherId !== account.id || 'principalComment' in body)) {
        refuse('INSUFFICIENT_PERMISSION', 'This remark is not yours to write.');
      }
      // Fields that were not sent keep their saved value, or null when nothing was saved before.
      remarks.set(params.id, { ...(remarks.get(params.id) ?? NO_REMARKS), ...body });
      return {};
    },
  );
};

export default cards;
