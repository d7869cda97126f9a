import { randomUUID } from 'node:crypto';
import {
  ASSESSMENT_BUCKET_OF,
  type AssessmentBucket,
  type AssessmentStatus,
  type AssessmentType,
  type GradeStatus,
} from '@/domain';
import {
  applyScheme,
  bucketPercentage,
  subjectPercentage,
  type ScoredAssessment,
} from '@/domain/calculations';
import { refuse, type School } from '../area';
import { classListsOf } from './classLists';
import { gradingOf, type GradingRules } from './grading';
import { daysAfter } from './moments';
import { perSchool } from './perSchool';
import { pupilsOf, type Pupil } from './pupils';
import type { Records } from './records';
import { SUBJECT_CODES } from './subjects';
import { weightingsOf } from './weightings';
import { termOf, yearOf, type Term } from './years';

export interface Score {
  score: number | null;
  isAbsent: boolean;
  isExempt: boolean;
}

/** One piece of assessed work. */
export interface Work {
  id: string;
  title: string;
  description?: string;
  type: AssessmentType;
  status: AssessmentStatus;
  maxScore: number;
  weight: number;
  conductedOn: string | null;
  dueOn: string | null;
  /** By pupil. */
  scores: Map<string, Score>;
}

/** A pupil's mark of one subject and term, from the first computing on. */
export interface SubjectResult {
  id: string;
  status: GradeStatus;
  continuousPercent: number | null;
  examinationPercent: number | null;
  finalPercent: number;
  rules: GradingRules;
  /** Why it was sent back to its teacher. */
  returnNote: string | null;
}

/** The marks of one class in one subject and term. */
export interface Book {
  sectionId: string;
  subjectId: string;
  termId: string;
  /** Who teaches it, by their staff record. */
  teacherId: string;
  work: Work[];
  /** By pupil. */
  results: Map<string, SubjectResult>;
}

export type Marks = ReturnType<typeof makeMarks>;

/** The marks of a school, for every area that reads or changes them. */
export const marksOf = perSchool(makeMarks);

function makeMarks(school: School) {
  const { records, now } = school;
  const books = new Map<string, Book>();
  const grading = gradingOf(school);
  const weightings = weightingsOf(school);
  const { lists, classOf } = classListsOf(school);

  const gradeOf = (sectionId: string) => records.sections.find(({ id }) => id === sectionId)!.gradeId;

  const placeOf = ({ termId, sectionId, subjectId }: Book) =>
    [yearOf(records, termId).id, gradeOf(sectionId), subjectId] as const;

  /** How its teacher counts the kinds of work; without it the school's split of coursework and exams holds. */
  const weightingOf = (book: Book) => {
    const [yearId, gradeId] = placeOf(book);
    return weightings.of(yearId, book.teacherId, gradeId);
  };

  /** Where a pupil stands in a subject; nothing before the first mark. */
  const standing = (book: Book, pupilId: string) => {
    const marked = book.work.flatMap(({ type, maxScore, weight, scores }): ScoredAssessment[] => {
      const score = scores.get(pupilId)?.score;
      return typeof score === 'number' ? [{ type, score, maxScore, weight }] : [];
    });
    if (!marked.length) return null;
    const part = (bucket: AssessmentBucket) => {
      const work = marked.filter(({ type }) => ASSESSMENT_BUCKET_OF[type] === bucket);
      return work.length ? bucketPercentage(work) : null;
    };
    const scheme = weightingOf(book);
    const outcome = scheme
      ? applyScheme(marked, scheme)
      : {
          finalPercent: subjectPercentage(marked, grading.policyFor(...placeOf(book))),
          components: [],
          redistributed: false,
        };
    return {
      ...outcome,
      continuousPercent: part('CONTINUOUS'),
      examinationPercent: part('EXAMINATION'),
    };
  };

  const grade = (book: Book, pupilId: string) => {
    const now = standing(book, pupilId);
    if (!now) return;
    const { continuousPercent, examinationPercent, finalPercent } = now;
    book.results.set(pupilId, {
      ...(book.results.get(pupilId) ?? { id: randomUUID(), status: 'DRAFT', returnNote: null }),
      continuousPercent,
      examinationPercent,
      finalPercent,
      rules: grading.rulesFor(...placeOf(book)),
    });
  };

  /** Makes results of the marks; those that were handed in stay as they are. */
  const compute = (book: Book, pupils = pupilsOf(records, book.sectionId)) => {
    for (const { id } of pupils) {
      if ((book.results.get(id)?.status ?? 'DRAFT') === 'DRAFT') grade(book, id);
    }
  };

  /** The work that counts and in which a pupil has neither a mark nor a reason for none. */
  const outstanding = ({ work }: Book, pupilId: string) =>
    work.filter(({ status, scores }) => status !== 'DRAFT' && !isMarked(scores.get(pupilId)));

  /** The book of a class, subject and term. What happened in it before today is made up when it is first opened. */
  const book = (sectionId: string, subjectId: string, termId: string): Book => {
    const key = `${sectionId} ${subjectId} ${termId}`;
    const known = books.get(key);
    const teacherId = records.teaching.find(
      lesson => lesson.sectionId === sectionId && lesson.subjectId === subjectId,
    )?.staffId;
    if (known) {
      // Somebody else may have taken the subject over. While nobody has, it stays with the last teacher.
      known.teacherId = teacherId ?? known.teacherId;
      return known;
    }
    if (!teacherId) refuse('NOT_FOUND', 'This class has no such subject.');
    const term = termOf(records, termId);
    const made: Book = { sectionId, subjectId, termId, teacherId, work: [], results: new Map() };
    books.set(key, made);

    const today = now().toISOString().slice(0, 10);
    const state = stateOf(term, records, made, today);
    const pupils = lists.get(sectionId);
    // A class that was opened since has nothing behind it.
    if (!pupils) return made;
    const { code } = records.subjects.find(({ id }) => id === subjectId)!;
    made.work = workOf(term, today, pupils, SUBJECT_CODES.indexOf(code), state === 'UNDER_WAY');
    if (state !== 'UNDER_WAY') {
      compute(made, pupils);
      for (const result of made.results.values()) result.status = state;
    }
    return made;
  };

  /** All subjects of a class in a term, also those that nobody teaches it any more. */
  const booksOf = (sectionId: string, termId: string) => {
    const taught = records.teaching
      .filter(lesson => lesson.sectionId === sectionId)
      .map(lesson => book(sectionId, lesson.subjectId, termId));
    const opened = [...books.values()].filter(
      known => known.sectionId === sectionId && known.termId === termId,
    );
    return [...new Set([...taught, ...opened])];
  };

  return {
    book,
    booksOf,
    /** The class in which a pupil has results of a term: the present one, else the one before. */
    classWithResults: ({ id, sectionId }: Pupil, termId: string) => {
      const first = classOf.get(id);
      if (first) booksOf(first, termId);
      const found = [...books.values()].filter(one => one.termId === termId && one.results.has(id));
      return (found.find(one => one.sectionId === sectionId) ?? found.at(-1))?.sectionId;
    },
    /** The books that somebody has opened since the school was started. */
    opened: () => [...books.values()],
    weightingOf,
    standing,
    compute,
    /** Works one result out again, whatever has become of it: a mark behind it was corrected. */
    grade,
    outstanding,
  };
}

export const isMarked = (score?: Score) =>
  !!score && (score.score !== null || score.isAbsent || score.isExempt);

/** What a teacher sets in a term, and on which of its days. */
const WORK: readonly [title: string, type: AssessmentType, maxScore: number, day: number][] = [
  ['Homework 1', 'HOMEWORK', 10, 2],
  ['Quiz 1', 'QUIZ', 20, 4],
  ['Quiz 2', 'QUIZ', 20, 7],
  ['Test 1', 'TEST', 30, 21],
  ['Mid-term examination', 'MIDTERM_EXAM', 50, 35],
  ['Final examination', 'FINAL_EXAM', 100, 63],
];

/**
 * How far the results of a book are when it is first opened. Past terms are published. In the present one the
 * lower grades show every stage on the way there; in the upper grades mathematics is still being marked.
 */
function stateOf(
  term: Term,
  { sections, grades, subjects }: Records,
  { sectionId, subjectId }: Book,
  today: string,
) {
  if (term.endsOn < today) return 'PUBLISHED';
  const { gradeId } = sections.find(({ id }) => id === sectionId)!;
  const grade = grades.find(({ id }) => id === gradeId)!.sequence;
  const isMathematics = subjects.find(({ id }) => id === subjectId)!.code === 'MAT';
  if (term.startsOn > today || (grade >= 9 && isMathematics)) return 'UNDER_WAY';
  return grade <= 2 || grade >= 9
    ? 'SUBMITTED'
    : grade <= 4
      ? 'APPROVED'
      : grade <= 6
        ? 'PUBLISHED'
        : 'DRAFT';
}

/** The work set so far. What is under way has gaps: marks that the teacher still has to enter. */
function workOf(term: Term, today: string, pupils: Pupil[], subject: number, isUnderWay: boolean): Work[] {
  return WORK.flatMap(([title, type, maxScore, day], index) => {
    // Tests and exams are spread over a week.
    const date = daysAfter(term.startsOn, day + (day > 14 ? subject % 5 : 0));
    if (date > daysAfter(today, 21) || term.startsOn > today) return [];
    const isGraded = index === 0 || daysAfter(date, 2) < today;
    const scores = new Map<string, Score>();
    if (isGraded) {
      pupils.forEach(({ id }, place) => {
        if (isUnderWay && (place * 7 + index) % 17 === 5) return;
        const isExempt = place === 8 && type === 'HOMEWORK';
        const isAbsent = !isExempt && (place * 5 + index * 3) % 29 === 11;
        const share = 0.45 + (((place * 37 + subject * 11) % 50) + ((place + index * 13) % 7)) / 100;
        const score = isAbsent || isExempt ? null : Math.round(maxScore * share * 2) / 2;
        scores.set(id, { score, isAbsent, isExempt });
      });
    }
    return {
      id: randomUUID(),
      title,
      type,
      status: isGraded ? 'GRADED' : 'DRAFT',
      maxScore,
      weight: 1,
      conductedOn: date <= today ? date : null,
      dueOn: date,
      scores,
    };
  });
}
