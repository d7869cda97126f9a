// Lets the linter and the formatter mend what they can, in the files that `npm run check` would look at.
import { openFiles } from './checks.mjs';
import { installPackages, run } from './run.mjs';

/** Gives the exit code: what a tool could not mend is a failure. */
async function mend(check, command, ...options) {
  const files = openFiles(check);
  return files.length ? (await run(command, [...options, ...files])).code : 0;
}

await installPackages();
const lint = await mend('lint', 'eslint', '--fix', '--no-warn-ignored');
const layout = await mend('layout', 'prettier', '--write', '--ignore-unknown', '--log-level=warn');
process.exit(lint || layout);
