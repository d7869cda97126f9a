// Opens the app's pages with the phone's own files against a demo school, as people of every kind.
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { installPackages, root, run } from './run.mjs';

/** A page that draws itself again and again without end can only be stopped from outside. */
const LIMIT_MS = 15 * 60_000;

/** Gives the exit code; `report` keeps the result as a file. */
export async function openPages({ report, quiet = false } = {}) {
  const school = spawn(`${root}node_modules/.bin/tsx`, ['demo-school/start.ts', '0'], { cwd: root });
  try {
    const [text] = await once(school.stdout, 'data');
    const [DEMO_SCHOOL] = /http:\/\/localhost:\d+/.exec(text);
    const [, DEMO_PASSWORD] = /password (\S+)/.exec(text);
    const reporting = report ? ['--json', `--outputFile=${report}`] : [];
    const started = Date.now();
    const result = await run('jest', ['--forceExit', ...reporting], {
      quiet,
      env: { DEMO_SCHOOL, DEMO_PASSWORD },
      limit: LIMIT_MS,
    });
    if (Date.now() - started >= LIMIT_MS)
      console.error('The pages on the phone came to no end and were stopped.');
    return result;
  } finally {
    school.kill();
  }
}

if (import.meta.url === `file://${process.argv[1]}`) {
  await installPackages();
  process.exit((await openPages()).code);
}
