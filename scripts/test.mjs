// Everything that CI runs: the quick checks, the bundles of the phone and the browser, the pages with the phone's own
// files, and the journeys.
import { readFileSync, rmSync } from 'node:fs';
import { bundle, currentWebApp } from './bundle.mjs';
import { provideChromium } from './chromium.mjs';
import { installPackages, root, run } from './run.mjs';
import { runChecks } from './checks.mjs';
import { openPages } from './phone.mjs';

const REPORTS = '.cache/reports';

async function step(name, work) {
  const started = Date.now();
  const result = await work();
  console.log(`✓ ${name} (${((Date.now() - started) / 1000).toFixed(1)} s)`);
  return result;
}

function stop(reason) {
  console.error(reason);
  process.exit(1);
}

await step('packages', installPackages);
const CHROMIUM = await step('browser', provideChromium);
rmSync(`${root}${REPORTS}`, { recursive: true, force: true });

const failed = await runChecks({ allTests: true });
if (failed.length) stop(`Failed: ${failed.join(', ')}`);

const build = (name, work) => step(name, work).catch(error => stop(`✗ ${name}\n${error.message}`));
const [APP] = await Promise.all([
  build('the app in the browser', currentWebApp),
  build('the app on the phone', () => bundle('android')),
]);
const phone = await step('pages on the phone', () =>
  openPages({ report: `${REPORTS}/phone.json`, quiet: true }),
);
if (phone.code) stop(phone.output);

const journeys = await run('playwright', ['test'], {
  env: { CHROMIUM, APP, PLAYWRIGHT_JSON_OUTPUT_NAME: `${root}${REPORTS}/journeys.json` },
});

const read = name => JSON.parse(readFileSync(`${root}${REPORTS}/${name}.json`, 'utf8'));
const { expected, flaky, unexpected, skipped } = read('journeys').stats;
const counts = [read('unit'), read('phone')].reduce(
  (sum, { numPassedTests, numFailedTests, numPendingTests }) => ({
    passed: sum.passed + numPassedTests,
    failed: sum.failed + numFailedTests,
    skipped: sum.skipped + numPendingTests,
  }),
  { passed: expected + flaky, failed: unexpected, skipped },
);
console.log(`\n${counts.passed} passed, ${counts.failed} failed, ${counts.skipped} skipped`);
process.exit(journeys.code);
