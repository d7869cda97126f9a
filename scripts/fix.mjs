// Lets the linter and the formatter mend what they can, in the files that `npm run check` would look at.
import { openFiles } from './checks.mjs';
import { installPackages, run } from './run.mjs';

await installPackages();
const lint = openFiles('lint');
const { code } = lint.length ? await run('eslint', ['--fix', '--no-warn-ignored', ...lint]) : { code: 0 };
const layout = openFiles('layout');
if (layout.length) {
  await run('prettier', ['--write', '--ignore-unknown', '--log-level=warn', ...layout]);
}
process.exit(code);
