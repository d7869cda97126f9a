// Opens the app's pages with the phone's own files against a demo school, as people of every kind.
import { fileURLToPath } from 'node:url';
import { installPackages, makeLoader, runTool } from './run.mjs';

/** A page that draws itself again and again without end can only be stopped from outside. */
const LIMIT_MS = 25 * 60_000;

/** Gives the exit code; `report` keeps the result as a file. */
export async function openPages({ report, quiet = false } = {}) {
  const load = makeLoader();
  const { startDemoSchool } = load('../demo-school/school.ts');
  const { DEMO_PASSWORD } = load('../demo-school/data/people.ts');
  const school = await startDemoSchool();
  try {
    const reporting = report ? ['--json', `--outputFile=${report}`] : [];
    const started = Date.now();
    const result = await runTool('jest/bin/jest.js', ['--forceExit', ...reporting], {
      quiet,
      env: { DEMO_SCHOOL: school.url, DEMO_PASSWORD },
      limit: LIMIT_MS,
    });
    if (Date.now() - started >= LIMIT_MS)
      console.error('The pages on the phone came to no end and were stopped.');
    return result;
  } finally {
    await school.stop();
  }
}

if (fileURLToPath(import.meta.url) === process.argv[1]) {
  await installPackages();
  process.exit((await openPages()).code);
}
