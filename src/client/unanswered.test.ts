import { expect, it, vi } from 'vitest';
import { ApiError } from './http';
import { makeSure, OutcomeUnknown, unlessUnanswered, unlessUnknown } from './unanswered';

vi.mock('@/device/store', async () => (await import('./testSchool')).memoryStore());

const refusal = new ApiError(409, 'CONFLICT', 'There is one already.');
const lost = new ApiError(0, 'NETWORK', 'offline');

it.each([
  { name: 'an answer stands', step: 'answer', lookUp: null, outcome: 'answer', asks: 0 },
  { name: 'a refusal stands', step: refusal, lookUp: null, outcome: refusal, asks: 0 },
  {
    name: 'what has arrived takes the place of its answer',
    step: lost,
    lookUp: 'found',
    outcome: 'found',
    asks: 1,
  },
  { name: 'what has not arrived has failed', step: lost, lookUp: undefined, outcome: lost, asks: 1 },
  {
    name: 'nobody knows more without a second answer',
    step: lost,
    lookUp: lost,
    outcome: expect.any(OutcomeUnknown),
    asks: 1,
  },
])('$name', async ({ step, lookUp, outcome, asks }) => {
  const give = (answer: unknown) => async () => {
    if (answer instanceof Error) throw answer;
    return answer;
  };
  const look = vi.fn(give(lookUp));
  expect(await makeSure(give(step), look).catch(failure => failure)).toStrictEqual(outcome);
  expect(look).toHaveBeenCalledTimes(asks);
});

it('calls nothing refused that may have been done', () => {
  const unknown = new OutcomeUnknown();
  expect([refusal, lost, unknown].map(failure => unlessUnanswered('Refused')(null, failure))).toEqual([
    'Refused',
    'No answer from the school',
    'No answer from the school',
  ]);
  // Looked up, it is known not to have been done.
  expect([refusal, lost, unknown].map(failure => unlessUnknown('Refused')(null, failure))).toEqual([
    'Refused',
    'Refused',
    'No answer from the school',
  ]);
});
