/*
 * Installs packages before the checks start their tools; one failed check gives exit code 1.
 */
import { runChecks } from './checks.mjs';
import { installPackages } from './run.mjs';

await installPackages();
const failed = await runChecks();
if (failed.length) process.exit(1);
