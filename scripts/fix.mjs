// Lets the linter and the formatter mend what they can, in the files that `npm run check` would look at.
import { openFiles } from './checks.mjs';
import { installPackages, runTool } from './run.mjs';

/** Gives the exit code: what a tool could not mend is a failure. */
async function mend(check, tool, ...options) {
  const files = openFiles(check);
  return files.length ? (await runTool(tool, [...options, ...files])).code : 0;
}

await installPackages();
const lint = await mend('lint', 'eslint/bin/eslint.js', '--fix', '--no-warn-ignored');
const layout = await mend(
  'layout',
  'prettier/bin/prettier.cjs',
  '--write',
  '--ignore-unknown',
  '--log-level=warn',
);
process.exit(lint || layout);
