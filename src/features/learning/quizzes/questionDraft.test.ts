/*
 * Checks the functions behind the question sheet without drawing it: when a draft is ready, what
 * is sent, how ticks move and which place comes next. Drafts are made by laying a few fields over
 * NEW_QUESTION, with options written as short strings.
 */
import { expect, test } from 'vitest';
import {
  isReady,
  NEW_QUESTION,
  nextPlace,
  questionToSend,
  ticked,
  type QuestionDraft,
} from './questionDraft';

/**
 * A leading star marks a right option: '*Addis' becomes the label "Addis" with isCorrect true, and
 * '* ' a ticked option with a blank label.
 */
const options = (...typed: string[]) =>
  typed.map(text => ({ label: text.replace('*', ''), isCorrect: text.startsWith('*') }));
/**
 * The spaces around the prompt are there to be trimmed. `typed` is spread last, so a case can
 * replace the prompt too.
 */
const draft = (typed: Partial<QuestionDraft>) => ({ ...NEW_QUESTION, prompt: ' Which? ', ...typed });

test.each([
  ['two options, one of them right', { options: options('*Addis', 'Adwa') }, true],
  ['its only right option is blank', { options: options('Addis', 'Adwa', '* ') }, false],
  ['a single option', { options: options('*Addis', '') }, false],
  ['true or false, whatever the options say', { kind: 'TRUE_FALSE' }, true],
  ['a short answer of blank lines', { kind: 'SHORT_ANSWER', accepted: ' \n\n' }, false],
  ['no question', { prompt: ' ', kind: 'TRUE_FALSE' }, false],
] satisfies [string, Partial<QuestionDraft>, boolean][])('%s: ready is %3$s', (_, typed, ready) => {
  expect(isReady(draft(typed))).toBe(ready);
});

test('blank options are left out and the others follow each other', () => {
  // Places are given after the blank option is dropped, so Addis gets 1 and not 2.
  expect(questionToSend(draft({ options: options('Adwa', ' ', '* Addis '), points: '2,5' }))).toEqual({
    kind: 'MULTIPLE_CHOICE',
    prompt: 'Which?',
    points: 2.5,
    explanation: undefined,
    options: [
      { label: 'Adwa', isCorrect: false, sequence: 0 },
      { label: 'Addis', isCorrect: true, sequence: 1 },
    ],
  });
  // Zero is falsy, so the marks fall back to 1.
  expect(questionToSend(draft({ points: '0' })).points).toBe(1);
});

test('one right answer takes the tick from the others, several keep theirs', () => {
  const typed = draft({ options: options('*a', 'b') });
  const right = (kind: QuestionDraft['kind']) =>
    ticked({ ...typed, kind }, 1).map(({ isCorrect }) => isCorrect);
  expect(right('MULTIPLE_CHOICE')).toEqual([false, true]);
  expect(right('MULTIPLE_ANSWER')).toEqual([true, true]);
});

test('a new question takes no place that another has', () => {
  const behind = (...places: number[]) => nextPlace(places.map(sequence => ({ sequence })));
  // Three cases: an empty paper gives 0; 0 and 2 give 3 through the highest place; three questions
  // all at 0 give 3 through their count.
  expect([behind(), behind(0, 2), behind(0, 0, 0)]).toEqual([0, 3, 3]);
});
