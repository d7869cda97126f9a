// Runs the journeys named on the command line, or all of them, through the app as the code stands.
import { currentWebApp } from './bundle.mjs';
import { provideChromium } from './chromium.mjs';
import { giveUp, installPackages, runTool } from './run.mjs';

await installPackages();
const [CHROMIUM, APP] = await Promise.all([provideChromium(), currentWebApp()]).catch(giveUp);
const { code } = await runTool('playwright/cli.js', ['test', ...process.argv.slice(2)], {
  env: { CHROMIUM, APP },
});
process.exit(code);
