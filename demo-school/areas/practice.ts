/*
 * Builds exam papers from a table of subjects and editions and runs timed attempts at them, all
 * held in memory. Except for the open overview, the routes go through accessOf, which settles
 * whose attempts are meant, and attemptsOf, which gives a pupil a first attempt and closes those
 * whose time has run out. Starting, answering, submitting and reading therefore work on attempts
 * that are up to date. Attempts point at their paper and are matched to it by identity, so the
 * papers must be built once and reused.
 */
import { randomUUID } from 'node:crypto';
import { fields, find, refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { classesOf } from '../data/classes';
import { idOf } from '../data/ids';
import { ago } from '../data/moments';
import { childrenOf, type Pupil } from '../data/pupils';
import { questionsOn } from '../data/questions';

interface Paper {
  id: string;
  grade: number;
  subject: string;
  stream: 'NATURAL' | 'SOCIAL' | null;
  yearEc: number;
  edition: string | null;
  durationMinutes: number;
  questions: Question[];
}

interface Question {
  id: string;
  /**
   * Counts from 1 in the order of the finished paper, after the extra questions have been put in.
   */
  number: number;
  passage: string | null;
  stem: string;
  /**
   * How many pictures belong to the question; the picture route accepts indexes below this.
   */
  media: number;
  options: { id: string; text: string }[];
  /**
   * The id of the right option, a letter from LETTERS. It must not leave the server while the
   * attempt is running.
   */
  answer: string;
}

interface Attempt {
  id: string;
  paper: Paper;
  /** The pupil, or the account of a teacher. */
  whose: string;
  /**
   * Question id to option id. A question that was skipped or cleared has no entry.
   */
  answers: Map<string, string>;
  startedAt: string;
  endsAt: string;
  /**
   * Null for as long as the attempt is running; being set is what closes it for further answers.
   */
  submittedAt: string | null;
  ranOut: boolean;
}

/** The papers of each grade's exam by subject, and what the school calls that subject. */
const SUBJECTS: readonly [grade: number, subject: string, code: string, stream?: Paper['stream']][] = [
  [12, 'ENGLISH', 'ENG'],
  [12, 'MATHS', 'MAT', 'NATURAL'],
  [12, 'MATHS', 'MAT', 'SOCIAL'],
  [12, 'PHYSICS', 'PHY', 'NATURAL'],
  [12, 'CHEMISTRY', 'CHE', 'NATURAL'],
  [12, 'BIOLOGY', 'BIO', 'NATURAL'],
  [12, 'GEOGRAPHY', 'GEO', 'SOCIAL'],
  [12, 'HISTORY', 'HIS', 'SOCIAL'],
  [12, 'ECONOMICS', 'ECO', 'SOCIAL'],
  [8, 'MATHS', 'MAT'],
  [8, 'ENGLISH', 'ENG'],
  [8, 'GENERAL_SCIENCE', 'SCI'],
  [8, 'SOCIAL_STUDIES', 'SOC'],
  [6, 'MATHS', 'MAT'],
  [6, 'ENGLISH', 'ENG'],
  [6, 'ENVIRONMENTAL_SCIENCE', 'SCI'],
];

/**
 * Newest first: the overview takes the last entry as the first year and the first entry as the
 * latest.
 */
const EDITIONS: readonly [yearEc: number, edition: string | null][] = [
  [2017, null],
  [2016, 'ROUND-2,BOOKLET-A'],
  [2015, 'ROUND-1'],
];

/**
 * Option ids by position, so a question can have four options at most.
 */
const LETTERS = ['A', 'B', 'C', 'D'];

const PASSAGE = `Every morning Almaz walked past the old fig tree at the river. Her grandmother had planted it in the year of the great rain, when the bridge was carried away and nobody could reach the market for a month.

One day men came with ropes and saws: the new road was to pass exactly there. Almaz said nothing. She sat down under the tree and opened her book.`;

/**
 * The question comes first, then its options, of which the first is right; makePapers relies on
 * this when it sets right to 0.
 */
const READING = [
  ['Who had planted the tree?', 'the grandmother', 'Almaz', 'the men', 'a merchant'],
  ['Why had the men come?', 'to build a road', 'to mend the bridge', 'to buy figs', 'to read'],
];

/** The exam that a year group sits next. */
const examFor = (grade: number) => (grade <= 6 ? 6 : grade <= 8 ? 8 : 12);

/**
 * Makes one paper for each pairing of a subject row with an edition, so 16 rows and 3 editions
 * give 48 papers. Questions carry the index of the right option until the end, where it becomes a
 * letter.
 */
function makePapers(): Paper[] {
  return SUBJECTS.flatMap(([grade, subject, code, stream = null]) =>
    EDITIONS.map(([yearEc, edition]) => {
      // Stream is part of the key because maths for grade 12 comes in two streams, whose ids would
      // otherwise clash. A null stream joins as an empty string, and the year alone tells the
      // editions apart.
      const key = [grade, subject, stream, yearEc].join(' ');
      const asked = questionsOn(code, 40).map(({ ask, options, right }) => ({
        passage: null as string | null,
        stem: ask,
        media: 0,
        options,
        right,
      }));
      // The reading questions go in front, both with the same passage, so they become numbers 1
      // and 2.
      if (code === 'ENG') {
        asked.unshift(
          ...READING.map(([stem, ...options]) => ({ passage: PASSAGE, stem, media: 0, options, right: 0 })),
        );
      }
      // The question with a picture goes in second, so the paper does not open with it.
      if (code === 'MAT') {
        const options = ['24 cm²', '20 cm²', '10 cm²', '14 cm²'];
        asked.splice(1, 0, {
          passage: null,
          stem: 'What is the area of this field?',
          media: 1,
          options,
          right: 0,
        });
      }
      return {
        id: idOf('paper', key),
        grade,
        subject,
        stream,
        yearEc,
        edition,
        durationMinutes: grade === 12 ? 120 : 60,
        questions: asked.map(({ options, right, ...question }, index) => ({
          ...question,
          id: idOf('exam question', `${key} ${index + 1}`),
          number: index + 1,
          options: options.map((text, place) => ({ id: LETTERS[place], text })),
          answer: LETTERS[right],
        })),
      };
    }),
  );
}

/**
 * The one picture that is served. Its sides of 6 cm and 4 cm give 24 cm², the first option of the
 * area question, so the two must be changed together.
 */
const FIELD = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 300 170" width="900" height="510">
<rect width="300" height="170" fill="#fff"/>
<rect x="60" y="20" width="180" height="110" fill="#dfeee5" stroke="#14211b" stroke-width="2"/>
<g font-family="sans-serif" font-size="14" fill="#14211b"><text x="138" y="150">6 cm</text><text x="18" y="80">4 cm</text></g>
</svg>`;

/** Past papers of the national exams, and who has sat them. */
const practice: Area = school => {
  const { records, now, get, put, post } = school;
  let made: Paper[] | undefined;
  // Built on first use and then kept. A second build would make equal papers that are different
  // objects, and attempts would no longer match them.
  const papers = () => (made ??= makePapers());
  const attempts: Attempt[] = [];

  const gradeOf = (pupil: Pupil) => find(records.grades, pupil.gradeId).sequence;

  /** What an account sees, and whose attempts: a parent's are those of the child that is asked for. */
  const accessOf = (account: Account, studentId?: string) => {
    const children = childrenOf(records, account);
    const names = children.map(child => ({ id: child.id, name: child.firstName }));
    // An account without children is treated as a teacher: its attempts go under the account's own
    // id, and the exams come from the classes taught. Classes of grades 9 and 11 both lead to 12,
    // which the Set keeps once.
    if (!children.length) {
      const taught = classesOf(records, account).map(({ gradeId }) =>
        examFor(find(records.grades, gradeId).sequence),
      );
      const grades = [...new Set(taught)].sort((a, b) => b - a);
      return {
        whose: account.id,
        role: 'teacher',
        grades,
        stream: null,
        canSit: true,
        child: null,
        children: [],
      };
    }
    // Without a studentId the first child is taken. An id that is not among the account's own
    // children is refused, so it cannot open another child's attempts.
    const child = studentId ? children.find(({ id }) => id === studentId) : children[0];
    if (!child) refuse('FORBIDDEN', 'This child is not linked to your account.');
    // A pupil is recognised by being the child in question. A parent may look but not sit papers.
    const isPupil = child.id === account.personId;
    return {
      whose: child.id,
      role: isPupil ? 'student' : 'parent',
      grades: [examFor(gradeOf(child))],
      stream: gradeOf(child) >= 11 ? 'NATURAL_SCIENCE' : null,
      canSit: isPupil,
      child: isPupil ? null : { id: child.id, name: child.firstName },
      children: isPupil ? [] : names,
    };
  };

  /** Everybody under 18 has sat one paper already, most of it right. */
  const attemptsOf = (whose: string, grade: number) => {
    // Teachers have an account id here, which is no pupil's, so they start with no attempts.
    const isPupil = records.pupils.some(({ id }) => id === whose);
    if (isPupil && !attempts.some(each => each.whose === whose)) {
      // Each result of examFor (6, 8 or 12) has rows in SUBJECTS, so a paper is found. It is the
      // first in table order: English for 12, maths for 8 and 6.
      const paper = papers().find(each => each.grade === grade)!;
      // The last question stays unanswered and every fourth is wrong by one letter: index 3 with
      // the answer D gives (3 + 1) % 4 = 0, so A. The id comes from the pupil, and the attempt is
      // added once, since the next call finds it.
      attempts.push({
        id: idOf('practice attempt', whose),
        paper,
        whose,
        answers: new Map(
          paper.questions
            .slice(0, -1)
            .map(({ id, answer }, index) => [
              id,
              index % 4 === 3 ? LETTERS[(LETTERS.indexOf(answer) + 1) % 4] : answer,
            ]),
        ),
        startedAt: ago(now(), '6d 16:00'),
        endsAt: ago(now(), '6d 18:00'),
        submittedAt: ago(now(), '6d 17:10'),
        ranOut: false,
      });
    }
    const own = attempts.filter(each => each.whose === whose);
    for (const attempt of own) {
      // No timer closes an attempt; it happens when the attempts are next read. The hand-in time
      // is the end of the allowed time: a paper of 60 minutes begun at 10:00 and opened again at
      // 13:00 counts as handed in at 11:00.
      if (attempt.submittedAt || attempt.endsAt > now().toISOString()) continue;
      Object.assign(attempt, { submittedAt: attempt.endsAt, ranOut: true });
    }
    return own;
  };

  // An unanswered question gives undefined, which equals no letter, so it counts as wrong.
  const correctIn = ({ paper, answers }: Attempt) =>
    paper.questions.filter(({ id, answer }) => answers.get(id) === answer).length;
  const nameOf = ({ id, grade, subject, stream, yearEc, edition }: Paper) => ({
    id,
    grade,
    subject,
    stream,
    yearEc,
    edition,
  });

  get('/practice/overview', { open: true }, () => ({
    grades: [12, 8, 6].map(grade => {
      const own = papers().filter(paper => paper.grade === grade);
      return {
        grade,
        papers: own.length,
        questions: own.reduce((sum, { questions }) => sum + questions.length, 0),
        subjects: SUBJECTS.filter(([each]) => each === grade).map(([, subject, , stream = null]) => ({
          subject,
          stream,
          papers: EDITIONS.length,
          from: EDITIONS.at(-1)![0],
          to: EDITIONS[0][0],
        })),
      };
    }),
  }));

  get('/practice', { query: fields('studentId') }, ({ account, query }) => {
    // whose is only for looking up attempts and is kept out of the access that is sent back.
    const { whose, ...access } = accessOf(account, query.studentId);
    const own = attemptsOf(whose, access.grades[0]);
    // Papers name the stream by its first word, so 'NATURAL_SCIENCE' is cut to 'NATURAL'. Papers
    // without a stream, such as English, pass the filter for everybody.
    const stream = access.stream && access.stream.split('_')[0];
    return {
      access,
      papers: papers()
        .filter(paper => access.grades.includes(paper.grade))
        .filter(paper => !stream || !paper.stream || paper.stream === stream)
        .map(paper => {
          const tried = own.filter(each => each.paper === paper);
          // Running attempts are left out, as their score would give away how many answers are
          // right so far. 30 right of 42 is 71.4, shown as 71; with nothing handed in, best is
          // null rather than the -Infinity of an empty Math.max.
          const scores = tried
            .filter(({ submittedAt }) => submittedAt)
            .map(each => Math.round((100 * correctIn(each)) / paper.questions.length));
          return {
            ...nameOf(paper),
            questionCount: paper.questions.length,
            durationMinutes: paper.durationMinutes,
            best: scores.length ? Math.max(...scores) : null,
            runningAttemptId: tried.find(({ submittedAt }) => !submittedAt)?.id ?? null,
            tries: tried.length,
          };
        }),
      attempts: own
        .filter(({ submittedAt }) => submittedAt)
        .sort((a, b) => (a.submittedAt! < b.submittedAt! ? 1 : -1))
        .map(attempt => ({
          ...nameOf(attempt.paper),
          id: attempt.id,
          submittedAt: attempt.submittedAt,
          correct: correctIn(attempt),
          total: attempt.paper.questions.length,
        })),
    };
  });

  post('/practice/papers/:id/start', ({ account, params }) => {
    const { whose, canSit, grades } = accessOf(account);
    if (!canSit) refuse('FORBIDDEN', 'Papers are sat from the pupil’s own account.');
    const paper = find(papers(), params.id, 'paper');
    // Starting a paper that is still running leads back to the same attempt, so a second click
    // neither resets the clock nor loses answers. An attempt that has run out was closed by
    // attemptsOf, so a new one begins.
    const running = attemptsOf(whose, grades[0]).find(each => each.paper === paper && !each.submittedAt);
    if (running) return { attemptId: running.id };
    const attempt: Attempt = {
      id: randomUUID(),
      paper,
      whose,
      answers: new Map(),
      startedAt: now().toISOString(),
      endsAt: new Date(now().getTime() + paper.durationMinutes * 60_000).toISOString(),
      submittedAt: null,
      ranOut: false,
    };
    attempts.push(attempt);
    return { attemptId: attempt.id };
  });

  // Looks only among the attempts of the person that accessOf settles on, so the id of somebody
  // else's attempt is not found. Reading may name a child; answering and submitting pass no
  // studentId.
  const attemptFor = (account: Account, id: string, studentId?: string) => {
    const { whose, grades } = accessOf(account, studentId);
    return find(attemptsOf(whose, grades[0]), id, 'attempt');
  };

  const describe = (account: Account, attempt: Attempt) => {
    const { id, paper, answers, submittedAt, endsAt, ranOut } = attempt;
    const shared = { id, paper: nameOf(paper) };
    // While the attempt runs, the answer is stripped from each question. The server's time goes
    // along with endsAt, so the time left can be reckoned without the reader's own clock.
    if (!submittedAt) {
      return {
        ...shared,
        finished: false,
        questions: paper.questions.map(({ answer: _, ...question }) => question),
        answers: Object.fromEntries(answers),
        now: now().getTime(),
        endsAt,
      };
    }
    return {
      ...shared,
      finished: true,
      questions: paper.questions.map(question => {
        // Null marks a question left open, which is then not right either.
        const yours = answers.get(question.id) ?? null;
        return { ...question, yours, right: yours === question.answer };
      }),
      correct: correctIn(attempt),
      total: paper.questions.length,
      autoSubmitted: ranOut,
      canSit: accessOf(account).canSit,
    };
  };

  get('/practice/attempts/:id', { query: fields('studentId') }, ({ account, params, query }) =>
    describe(account, attemptFor(account, params.id, query.studentId)),
  );

  put(
    '/practice/attempts/:id/answers',
    { body: fields('questionId', 'option') },
    ({ account, params, body }) => {
      const { paper, answers, submittedAt } = attemptFor(account, params.id);
      // Also stops answers that come after the time is up, since attemptFor has closed the attempt
      // by then.
      if (submittedAt) refuse('CONFLICT', 'This paper has been handed in.');
      // Both ids are looked up within this paper, so an answer to a question of another paper, or
      // an option that is not offered, is never stored.
      const { id, options } = find(paper.questions, body.questionId, 'question');
      if (body.option === null) answers.delete(id);
      else answers.set(id, find(options, body.option, 'option').id);
    },
  );

  post('/practice/attempts/:id/submit', ({ account, params }) => {
    const attempt = attemptFor(account, params.id);
    // Submitting twice keeps the first time, and an attempt that ran out keeps its endsAt.
    attempt.submittedAt ??= now().toISOString();
    return describe(account, attempt);
  });

  get(
    '/practice/attempts/:id/questions/:questionId/media/:index',
    { query: fields('studentId') },
    ({ account, params, query }) => {
      const { paper } = attemptFor(account, params.id, query.studentId);
      // Indexes count from 0: with media 1 only picture 0 exists, and with media 0 even that is
      // refused.
      if (Number(params.index) >= find(paper.questions, params.questionId, 'question').media) {
        refuse('NOT_FOUND', 'There is no such picture.');
      }
      return new Response(FIELD, { headers: { 'Content-Type': 'image/svg+xml' } });
    },
  );
};

export default practice;
