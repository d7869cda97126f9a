/*
 * Checks the answer sheet against a school played by `save`, which records each call and leaves it
 * open until the test lets it succeed or fail. Fake timers drive the pauses, and settle lets the
 * promise steps after a reply run before the next check. Tests of makeAnswerSheet each have a
 * sheet of their own, but sheetOf, readPaper and finish share one map for the whole module, so
 * those tests use different attempt ids.
 */
import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import type { PracticeAttempt } from '@/client/endpoints/practice';
import { ApiError } from '@/client/http';
import { finish, makeAnswerSheet, readPaper, sheetOf } from './answerSheet';

// Storage that finds nothing and keeps nothing, so no choice comes back from an earlier run.
vi.mock('@/device/store', () => ({
  secureStorage: { get: async () => null, set: async () => {}, remove: async () => {} },
}));

/**
 * Status 0 is neither a refusal nor a 409, so the choice goes on waiting and is tried again.
 */
const offline = () => new ApiError(0, 'NETWORK', 'offline');

/** A school whose answers come when the test says so. */
let calls: { what: string; succeed: () => void; fail: (error: Error) => void }[];
const save = (questionId: string, option: string | null) =>
  new Promise<void>((succeed, fail) => calls.push({ what: `${questionId}${option}`, succeed, fail }));
const sent = () => calls.map(({ what }) => what).join(' ');
/** Lets what follows an answer happen. */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  calls = [];
});

afterAll(() => void vi.useRealTimers());

it('sends one choice of a question at a time, and the latest last', async () => {
  const sheet = makeAnswerSheet({}, save);
  for (const option of ['A', 'B', 'C']) sheet.choose('1', option);
  sheet.choose('2', 'D');
  // B and C wait while 1A is under way. When it succeeds, the sheet holds only the latest choice,
  // so 1C follows and B is never sent.
  expect(sent()).toBe('1A 2D');
  expect(sheet.read().answers).toEqual({ 1: 'C', 2: 'D' });
  calls[0].succeed();
  await settle();
  expect(sent()).toBe('1A 2D 1C');
});

it('keeps what could not be saved and sends it with the next choice; the warning stays until none is left', async () => {
  const sheet = makeAnswerSheet({ 9: 'A' }, save);
  sheet.choose('1', 'A');
  sheet.choose('2', 'B');
  for (const call of calls) call.fail(offline());
  await settle();
  expect(sheet.read()).toEqual({ answers: { 1: 'A', 2: 'B', 9: 'A' }, isUnsaved: true, isClosed: false });

  sheet.choose('9', null);
  // A new choice sends everything that waits, in the order in which the questions were first put
  // there. So calls 2, 3 and 4 are 1A, 2B and 9null, and after 2 and 4 succeed only question 2
  // still has a failure.
  expect(sent()).toBe('1A 2B 1A 2B 9null');
  calls[2].succeed();
  calls[4].succeed();
  await settle();
  expect(sheet.read().isUnsaved).toBe(true);
  calls[3].succeed();
  await settle();
  expect(sheet.read()).toMatchObject({ answers: { 1: 'A', 2: 'B' }, isUnsaved: false });
});

it('sends what could not be saved again by itself, and before hand-in', async () => {
  const sheet = makeAnswerSheet({}, save);
  sheet.choose('1', 'A');
  calls[0].fail(offline());
  await vi.advanceTimersByTimeAsync(5000);
  expect(sent()).toBe('1A 1A');
  calls[1].fail(offline());
  // A silent school is asked less and less often.
  await vi.advanceTimersByTimeAsync(5000);
  // The pause grew before the second try, so another 5000 ms are not enough for a third.
  expect(sent()).toBe('1A 1A');

  // sendRest doesn't wait for the pause and reaches `save` before it returns, so calls[2] exists
  // on the next line.
  const hasAll = sheet.sendRest();
  calls[2].succeed();
  expect(await hasAll).toBe(true);
});

it('hands in without an answer that the school refuses, and not without one that is still on its way', async () => {
  const sheet = makeAnswerSheet({}, save);
  sheet.choose('1', 'A');
  sheet.choose('2', 'B');
  calls[0].fail(new ApiError(422, 'VALIDATION_FAILED', 'No such option'));
  calls[1].fail(offline());
  await settle();

  const hasAll = sheet.sendRest();
  calls[2].fail(new ApiError(422, 'VALIDATION_FAILED', 'No such option'));
  // The session has expired, and its renewal was lost.
  calls[3].fail(new ApiError(401, 'UNAUTHENTICATED', 'Sign in'));
  // A 422 counts as refused and doesn't hold the hand-in up; a 401 may pass, so question 2 still
  // does.
  expect(await hasAll).toBe(false);

  const hasRest = sheet.sendRest();
  calls[4].fail(new ApiError(422, 'VALIDATION_FAILED', 'No such option'));
  calls[5].succeed();
  // Question 2 has arrived and only the refused one is left. The warning stays all the same,
  // because question 1 was never saved.
  expect(await hasRest).toBe(true);
  expect(sheet.read().isUnsaved).toBe(true);
});

it('knows when the school takes no more answers', async () => {
  const sheet = makeAnswerSheet({}, save);
  sheet.choose('1', 'A');
  calls[0].fail(new ApiError(409, 'CONFLICT', 'Handed in'));
  await settle();
  // A 409 closes the sheet before the choice is counted as failed, so there is no warning. A
  // closed sheet sends nothing more and reports true at once.
  expect(sheet.read()).toMatchObject({ isClosed: true, isUnsaved: false });
  expect(await sheet.sendRest()).toBe(true);
});

it('comes back with a choice that reaches the school while the paper is read', async () => {
  sheetOf('late', { 1: 'A' }, save).choose('1', 'B');
  const paper = { finished: false, answers: { 1: 'A' } } as unknown as PracticeAttempt;
  const reading = readPaper('late', async () => {
    // The choice arrives during the read, whose result still says A. readPaper noted before
    // reading that the sheet was behind, and therefore keeps its B.
    calls[0].succeed();
    await settle();
    return paper;
  });
  expect(await reading).toMatchObject({ answers: { 1: 'B' } });
});

it('outlives its page while the school lacks a choice, and ends with the hand-in', async () => {
  const left = sheetOf('attempt', {}, save);
  left.choose('1', 'A');
  calls[0].fail(offline());
  await settle();
  // The sheet is still behind, so the same one comes back and the empty answers given here are not
  // used.
  expect(sheetOf('attempt', {}, save).read().answers).toEqual({ 1: 'A' });

  finish('attempt');
  await vi.advanceTimersByTimeAsync(60_000);
  // finish has cleared the timer, so a whole minute brings no second try, and the next sheet
  // starts from the answers it is given.
  expect(sent()).toBe('1A');
  expect(sheetOf('attempt', { 2: 'B' }, save).read().answers).toEqual({ 2: 'B' });
});
