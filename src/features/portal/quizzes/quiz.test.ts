/*
 * Checks the pure rules of a quiz: whether it is open and with what best score, which answers are
 * sent, what a tap selects, and how minutes are rounded. Time is passed in as a fixed moment, so
 * the results don't depend on the day they run.
 */
import { expect, test } from 'vitest';
import { answersToSend, choose, countUnanswered, minutesLeft, standingOf, type QuizQuestion } from './quiz';

const NOW = new Date('2026-11-24T06:20:00Z');
/**
 * One try and no limits of time; each case below overrides only what it is about.
 */
const quiz = {
  id: 'q',
  title: '',
  timeLimitMinutes: null,
  opensAt: null,
  closesAt: null,
  maxAttempts: 1,
  attempts: [],
};
const handedIn = (percent: string | number | null = null) => ({ status: 'SUBMITTED', percent });
const running = { status: 'IN_PROGRESS', percent: null };

// A running try isn't counted as used and keeps the quiz open even when the single try allowed is
// spent, but not past its closing time.
test.each([
  ['not tried', {}, { isOpen: true, used: 0, best: null }],
  ['no try left', { attempts: [handedIn('72.5')] }, { isOpen: false, used: 1, best: 73 }],
  ['the last try has begun', { attempts: [handedIn(), running] }, { isOpen: true, used: 1, best: null }],
  [
    'the best of two',
    { maxAttempts: 3, attempts: [handedIn('72.5'), handedIn(80)] },
    { isOpen: true, best: 80 },
  ],
  ['it opens later', { opensAt: '2026-11-25T06:00:00Z' }, { isOpen: false, isEarly: true }],
  [
    'it has closed',
    { closesAt: '2026-11-24T06:00:00Z', attempts: [running] },
    { isOpen: false, isOver: true },
  ],
])('a quiz: %s', (_, own, expected) => {
  // Matches only the fields a case names, so the others may differ unnoticed.
  expect(standingOf({ ...quiz, ...own }, NOW)).toMatchObject(expected);
});

test('one answer goes out for every question, as it stands under it', () => {
  const question = (id: string, kind: QuizQuestion['kind'], answer: QuizQuestion['answer'] = null) =>
    ({ id, kind, answer }) as QuizQuestion;
  // An untouched question sends what the school held, and an own answer replaces it, even when
  // only spaces are left after "before".
  const answers = answersToSend(
    [
      question('held', 'TRUE_FALSE', { selectedOptionIds: ['yes'] }),
      question('changed', 'MULTIPLE_CHOICE', { selectedOptionIds: ['a'] }),
      question('open', 'MULTIPLE_ANSWER'),
      question('spaces', 'SHORT_ANSWER', { textAnswer: 'before' }),
    ],
    { changed: { selected: ['b'], text: '' }, spaces: { selected: [], text: '  ' } },
  );
  expect(answers).toEqual([
    { questionId: 'held', selectedOptionIds: ['yes'] },
    { questionId: 'changed', selectedOptionIds: ['b'] },
    { questionId: 'open', selectedOptionIds: [] },
    { questionId: 'spaces', textAnswer: '' },
  ]);
  // The two are the open question without options and the text that is empty once trimmed.
  expect(countUnanswered(answers)).toBe(2);
});

test('a second tap takes an option back only where several may be chosen', () => {
  expect(choose('MULTIPLE_ANSWER', ['a', 'b'], 'a')).toEqual(['b']);
  expect(choose('TRUE_FALSE', ['a'], 'a')).toEqual(['a']);
});

test('a minute that has begun counts', () => {
  const inSeconds = (seconds: number) =>
    minutesLeft(new Date(NOW.getTime() + seconds * 1000).toISOString(), NOW);
  // 121 seconds are just over 2 minutes and give 3, 120 give exactly 2, and a minute past the end
  // is held at 0.
  expect([121, 120, 0, -60].map(inSeconds)).toEqual([3, 2, 0, 0]);
});
