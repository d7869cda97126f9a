/*
 * Keeps a school's appeals against published results and the mark corrections that follow from
 * them. An appeal is raised, then answered, which may queue corrections, and each correction is
 * decided on its own; an approved one writes the new score into the book and has the pupil graded
 * again. Both lists hold the newest entry first. Once the first term is over, the same functions
 * replay the entries of SO_FAR, so the demo's history passes the same checks as a live request.
 */
import { randomUUID } from 'node:crypto';
import type { ApprovalStatus } from '@/domain';
import { find, refuse } from '../area';
import { idOf } from './ids';
import { marksOf, type Book, type Work } from './marks';
import { ago } from './moments';
import { perSchool } from './perSchool';
import { pupilsOf } from './pupils';

/** A family asks for a published result to be looked at again. */
export interface Appeal {
  id: string;
  resultId: string;
  book: Book;
  pupilId: string;
  status: 'OPEN' | 'UPHELD' | 'DECLINED' | 'WITHDRAWN';
  reason: string;
  response: string | null;
  raisedAt: string;
}

/** A change to one mark that somebody has to approve. */
export interface MarkCorrection {
  id: string;
  appealId: string | null;
  book: Book;
  work: Work;
  pupilId: string;
  fromScore: number | null;
  toScore: number;
  reason: string;
  status: ApprovalStatus;
  requestedById: string;
  requestedAt: string;
}

/** Names the mark of a pupil in a piece of work. */
export const scoreIdOf = (work: Work, pupilId: string) => idOf('score', `${work.id} ${pupilId}`);

/**
 * SO_FAR is a const further down, so this callback must not run before the module has finished
 * loading.
 */
export const appealsOf = perSchool(school => {
  const { records, now } = school;
  const marks = marksOf(school);
  const appeals: Appeal[] = [];
  const corrections: MarkCorrection[] = [];

  /** Asks about a result, which must have reached the family. */
  const raise = (resultId: string, reason: string, raisedAt = now().toISOString()) => {
    // Only the books that marks.opened() lists are searched; a result in another book ends in
    // NOT_FOUND.
    for (const book of marks.opened()) {
      for (const [pupilId, { id, status }] of book.results) {
        if (id !== resultId) continue;
        if (status !== 'PUBLISHED') refuse('CONFLICT', 'This result is not out yet.');
        // Only an OPEN appeal blocks another, so a result can be asked about again after an
        // answer.
        if (appeals.some(appeal => appeal.resultId === id && appeal.status === 'OPEN')) {
          refuse('CONFLICT', 'You have asked about this result already.');
        }
        const appeal: Appeal = {
          id: randomUUID(),
          resultId,
          book,
          pupilId,
          status: 'OPEN',
          reason,
          response: null,
          raisedAt,
        };
        appeals.unshift(appeal);
        return appeal;
      }
    }
    return refuse('NOT_FOUND', 'There is no such result.');
  };

  /** Answers a family; what was wrong goes to those who approve results. */
  const answer = (
    appeal: Appeal,
    decision: 'UPHELD' | 'DECLINED',
    response: string,
    changes: { scoreId: string; toScore: number }[],
    by: string,
    requestedAt = now().toISOString(),
  ) => {
    if (appeal.status !== 'OPEN') refuse('CONFLICT', 'This was answered already.');
    const { book, pupilId } = appeal;
    // Every change is checked before anything is written: if the second of two is refused, the
    // appeal stays OPEN and the first leaves no correction behind.
    const proposed = changes.map(({ scoreId, toScore }) => {
      const work =
        book.work.find(entry => scoreIdOf(entry, pupilId) === scoreId) ??
        refuse('NOT_FOUND', 'There is no such mark.');
      if (toScore > work.maxScore) refuse('VALIDATION_FAILED', `${work.title} has ${work.maxScore} at most.`);
      if (pendingFor(work, pupilId)) refuse('CONFLICT', `A change to ${work.title} is waiting already.`);
      return { work, toScore, fromScore: work.scores.get(pupilId)?.score ?? null };
    });
    Object.assign(appeal, { status: decision, response });
    for (const change of proposed) {
      corrections.unshift({
        ...change,
        id: randomUUID(),
        appealId: appeal.id,
        book,
        pupilId,
        reason: response,
        status: 'PENDING',
        requestedById: by,
        requestedAt,
      });
    }
  };

  // Compares the work by identity, so callers must pass the object held in the book, not a copy.
  const pendingFor = (work: Work, pupilId: string) =>
    corrections.find(
      correction =>
        correction.work === work && correction.pupilId === pupilId && correction.status === 'PENDING',
    );

  const decide = (correction: MarkCorrection, decision: ApprovalStatus) => {
    // INFO_REQUESTED is not final and can still be decided; after APPROVED a second decision is
    // refused, so the score is not written again.
    if (!/^(PENDING|INFO_REQUESTED)$/.test(correction.status)) {
      refuse('CONFLICT', 'Somebody has decided this already.');
    }
    correction.status = decision;
    if (decision !== 'APPROVED') return;
    const { work, book, pupilId, toScore } = correction;
    // Replaces the whole entry, so a pupil who was absent or exempt no longer counts as such. It
    // comes before grade so that the new score is in place when the book is graded.
    work.scores.set(pupilId, { score: toScore, isAbsent: false, isExempt: false });
    marks.grade(book, pupilId);
  };

  // What families asked after the last results, and what became of it.
  const [term] = records.years[0].terms;
  // ISO dates compare correctly as text. On its last day the term is not over yet, and nothing is
  // replayed.
  if (term.endsOn < now().toISOString().slice(0, 10)) {
    for (const [className, code, place, days, reason, said, to, end] of SO_FAR) {
      const section = records.sections.find(({ name }) => name === className)!;
      const { subjectId, staffId } = records.teaching.find(
        lesson => lesson.sectionId === section.id && find(records.subjects, lesson.subjectId).code === code,
      )!;
      const book = marks.book(section.id, subjectId, term.id);
      const pupil = pupilsOf(records, section.id)[place];
      const appeal = raise(book.results.get(pupil.id)!.id, reason, ago(now(), `${days}d 18:40`));
      if (!said) continue;
      const teacher = records.accounts.find(({ personId }) => personId === staffId)!;
      const work = book.work.find(({ type }) => type === 'TEST')!;
      const changes = to ? [{ scoreId: scoreIdOf(work, pupil.id), toScore: to }] : [];
      answer(appeal, to ? 'UPHELD' : 'DECLINED', said, changes, teacher.id, ago(now(), `${days - 1}d 15:20`));
      // A new correction goes to the front, so corrections[0] is the one just made: the 27 for 10A
      // in MAT is approved, while the 24 in PHY and the 26 in 9A stay PENDING.
      if (end) decide(corrections[0], end);
    }
  }

  return { appeals, corrections, raise, answer, decide, pendingFor };
});

/**
 * Runs from six days ago to one, because each appeal is put at the front of the list. Without a
 * response the appeal stays OPEN; with a response but no toScore it is DECLINED.
 */
const SO_FAR: readonly [
  className: string,
  subject: string,
  place: number,
  daysAgo: number,
  reason: string,
  response?: string,
  toScore?: number,
  decision?: ApprovalStatus,
][] = [
  [
    '9A',
    'MAT',
    14,
    6,
    'The homework was handed in on time, but counts nothing.',
    'It was handed in a week after the day that was set.',
  ],
  [
    '10A',
    'MAT',
    5,
    5,
    'Question 4 of the test was never marked.',
    'Question 4 was indeed left out when I added up the test.',
    27,
    'APPROVED',
  ],
  [
    '10A',
    'PHY',
    9,
    4,
    'We believe that the test was marked by the wrong key.',
    'Group B had other questions, and I used the key of group A.',
    24,
  ],
  [
    '9A',
    'MAT',
    3,
    3,
    'My test says 26 out of 30, the report says less.',
    'You are right, I read the 6 as a 0.',
    26,
  ],
  ['9A', 'MAT', 21, 2, 'She was ill on the day of the test and wrote it a week later. Was it counted?'],
  ['11A', 'MAT', 8, 1, 'Could you please add up the mid-term examination again?'],
];
