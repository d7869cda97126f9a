// Builds the app for the browser and runs the journeys named on the command line, or all of them.
import { bundle } from './bundle.mjs';
import { provideChromium } from './chromium.mjs';
import { installPackages, run } from './run.mjs';

await installPackages();
const CHROMIUM = await provideChromium();
await bundle('web');
const { code } = await run('playwright', ['test', ...process.argv.slice(2)], { env: { CHROMIUM } });
process.exit(code);
