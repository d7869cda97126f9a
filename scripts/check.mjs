// The quick checks, side by side: types, lint, layout of the code, unit tests.
import { checks } from './checks.mjs';
import { installPackages, runTogether } from './run.mjs';

await installPackages();
const failed = await runTogether(checks());
if (failed.length) process.exit(1);
