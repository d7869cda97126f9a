// The quick checks, side by side: types, lint, layout of the code, unit tests.
import { installPackages, runTogether } from './run.mjs';

await installPackages();
const failed = await runTogether({
  types: ['tsc'],
  lint: ['eslint', '--max-warnings=0', '--cache', '--cache-location', '.cache/eslint', '.'],
  layout: [
    'prettier',
    '--check',
    '--cache',
    '--cache-location',
    '.cache/prettier',
    '--log-level',
    'warn',
    '.',
  ],
  'unit tests': ['vitest', 'run', '--reporter=dot', '--passWithNoTests'],
});
if (failed.length) process.exit(1);
