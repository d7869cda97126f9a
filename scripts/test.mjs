// Everything that CI runs: the quick checks, the bundle of the phone, the pages with the phone's own files, and the
// journeys. What waits for nothing runs side by side.
import { readFileSync, rmSync } from 'node:fs';
import { bundle, currentWebApp } from './bundle.mjs';
import { runChecks, UNIT_REPORT } from './checks.mjs';
import { provideChromium } from './chromium.mjs';
import { openPages } from './phone.mjs';
import { installPackages, root, runTool } from './run.mjs';

const REPORTS = `${root}.cache/reports/`;
const PHONE_REPORT = `${REPORTS}phone.json`;
const JOURNEY_REPORT = `${REPORTS}journeys.json`;

const failed = [];

/** Says how long a step took, and what went wrong in it; the others go on. */
async function step(name, work) {
  const started = Date.now();
  const result = await work().catch(error => ({ code: 1, output: error.message }));
  const seconds = ((Date.now() - started) / 1000).toFixed(1);
  if (result?.code) failed.push(name);
  console.log(`${result?.code ? '✗' : '✓'} ${name} (${seconds} s)`);
  if (result?.code && result.output) console.log(result.output);
  return result;
}

// Both come over the network, from different places.
const browser = step('a browser for the journeys', provideChromium);
await installPackages();
rmSync(REPORTS, { recursive: true, force: true });

const webApp = step('the app in the browser', currentWebApp);

async function runJourneys() {
  const [CHROMIUM, APP] = await Promise.all([browser, webApp]);
  if (CHROMIUM.code || APP.code) return;
  const env = { CHROMIUM, APP, PLAYWRIGHT_JSON_OUTPUT_NAME: JOURNEY_REPORT };
  await step('journeys', () => runTool('playwright/cli.js', ['test', '--workers=100%'], { env }));
}

/** The journeys wait for the browser's app and take longer, so this one doesn't get in its way. */
async function buildForPhone() {
  await webApp;
  await step('the app on the phone', () => bundle('android', { workers: 2 }));
}

const checkCode = async () => failed.push(...(await runChecks({ allTests: true })));

const openPhone = () => step('pages on the phone', () => openPages({ report: PHONE_REPORT, quiet: true }));

await Promise.all([runJourneys(), buildForPhone(), checkCode(), openPhone()]);

const read = file => {
  try {
    return JSON.parse(readFileSync(file, 'utf8'));
  } catch {
    // The step came to no result, which has been told.
    return {};
  }
};
const { expected = 0, flaky = 0, unexpected = 0, skipped = 0 } = read(JOURNEY_REPORT).stats ?? {};
const counts = [read(UNIT_REPORT), read(PHONE_REPORT)].reduce(
  (sum, { numPassedTests = 0, numFailedTests = 0, numPendingTests = 0 }) => ({
    passed: sum.passed + numPassedTests,
    failed: sum.failed + numFailedTests,
    skipped: sum.skipped + numPendingTests,
  }),
  { passed: expected + flaky, failed: unexpected, skipped },
);
if (failed.length) console.log(`\nFailed: ${failed.join(', ')}`);
const secondTries = flaky ? ` (${flaky} at the second try)` : '';
console.log(`\n${counts.passed} passed${secondTries}, ${counts.failed} failed, ${counts.skipped} skipped`);
process.exit(failed.length ? 1 : 0);
