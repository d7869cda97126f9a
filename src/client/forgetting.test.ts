/*
 * Signs up one function that throws, one that rejects and two that work, then expects both values
 * gone right after forgetSession, with nothing awaited.
 */
import { expect, it } from 'vitest';
import { forgetAfterSession, forgetSession } from './forgetting';

it('has everything forgotten at once, whatever fails', async () => {
  const held = new Set(['token', 'answers']);
  forgetAfterSession(() => {
    throw new Error('no such file');
  });
  forgetAfterSession(() => Promise.reject(new Error('busy')));
  forgetAfterSession(() => held.delete('token'));
  forgetAfterSession(() => held.delete('answers'));
  forgetSession();
  expect([...held]).toEqual([]);
});
