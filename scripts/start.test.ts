/*
 * Runs the start script as its own process, reads the address from its output, fetches that page
 * and then stops it.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { expect, onTestFinished, test } from 'vitest';

const PATIENTLY = { retry: 1, timeout: 120_000 };
test('the app starts without other programs, says where it is and who can sign in', PATIENTLY, async () => {
  const start = spawn(process.execPath, ['scripts/start.mjs'], {
    env: { NODE_ENV: 'development', PATH: '' },
  });
  onTestFinished(() => void start.kill());
  const ended = once(start, 'exit');
  let said = '';
  const address = await new Promise<string>((resolve, reject) => {
    start.stdout.on('data', text => {
      // A chunk may end in mid-line, so the search covers all text so far.
      said += text;
      const [, found] = /The app is at (\S+)/.exec(said) ?? [];
      if (found) resolve(found);
    });
    start.stderr.on('data', text => (said += text));
    start.on('exit', () => reject(new Error(said)));
  });
  expect(said).toContain('teacher@selam.example');
  expect((await fetch(address)).status).toBe(200);
  start.kill();
  // The script catches the signal and exits by itself, hence code 0 and no signal.
  expect(await ended).toEqual([0, null]);
});
