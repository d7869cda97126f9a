// Everything that CI runs: types, lint, layout, unit tests, the bundles of the phone and the browser, the journeys.
import { readFileSync, rmSync } from 'node:fs';
import { bundle } from './bundle.mjs';
import { provideChromium } from './chromium.mjs';
import { installPackages, root, run, runTogether } from './run.mjs';
import { checks } from './checks.mjs';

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

const failed = await runTogether(checks({ report: `${REPORTS}/unit.json` }));
if (failed.length) stop(`Failed: ${failed.join(', ')}`);

for (const platform of ['android', 'web']) {
  await step(`${platform} bundle`, () => bundle(platform)).catch(error =>
    stop(`✗ ${platform} bundle\n${error.message}`),
  );
}

const journeys = await run('playwright', ['test'], {
  env: { CHROMIUM, PLAYWRIGHT_JSON_OUTPUT_NAME: `${root}${REPORTS}/journeys.json` },
});

const read = name => JSON.parse(readFileSync(`${root}${REPORTS}/${name}.json`, 'utf8'));
const unit = read('unit');
const { expected, flaky, unexpected, skipped } = read('journeys').stats;
const passed = unit.numPassedTests + expected + flaky;
console.log(
  `\n${passed} passed, ${unit.numFailedTests + unexpected} failed, ${unit.numPendingTests + skipped} skipped`,
);
process.exit(journeys.code);
