// How long the app takes from opening to its first page that can be used, next to an empty app of the same
// framework: both built for release, in one run, with the processor slowed four times, the median of ten.
import { mkdirSync, writeFileSync } from 'node:fs';
import { bundle } from './bundle.mjs';
import { provideChromium } from './chromium.mjs';
import { giveUp, installPackages, makeLoader, root } from './run.mjs';

const RUNS = 10;
const MOST = 1.3;
const EMPTY = `${root}.cache/emptyApp/`;

const EMPTY_APP = {
  'package.json': JSON.stringify({ name: 'empty', version: '1.0.0', main: 'expo-router/entry' }),
  'app.json': JSON.stringify({
    expo: { name: 'Empty', slug: 'empty', web: { bundler: 'metro' }, plugins: ['expo-router'] },
  }),
  'metro.config.js': `
const config = require('expo/metro-config').getDefaultConfig(__dirname);
config.watchFolders = [${JSON.stringify(`${root}node_modules`)}];
module.exports = config;`,
  'app/index.js': `
import { Text } from 'react-native';
export default () => <Text role="main">Hello</Text>;`,
};

function makeEmptyApp() {
  mkdirSync(`${EMPTY}app`, { recursive: true });
  for (const [name, content] of Object.entries(EMPTY_APP)) writeFileSync(EMPTY + name, content);
}

/** The time at which something first stands on the page and the page is free to react to a tap on it. */
function watchFor(selector) {
  const look = () => {
    const isThere = document.querySelector(selector)?.checkVisibility({ opacityProperty: true });
    requestAnimationFrame(isThere ? () => setTimeout(() => (window.usableAt = performance.now())) : look);
  };
  requestAnimationFrame(look);
}

async function measure(browser, url, { selector, stored = {} }) {
  const context = await browser.newContext({ viewport: { width: 412, height: 915 }, locale: 'en-GB' });
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  await session.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  await page.addInitScript(entries => Object.assign(localStorage, entries), stored);
  await page.addInitScript(watchFor, selector);
  await page.goto(url);
  const time = await page.waitForFunction(() => window.usableAt).then(found => found.jsonValue());
  await context.close();
  return time;
}

const median = times => times.toSorted((a, b) => a - b)[Math.floor(times.length / 2)];

await installPackages();
const executablePath = await provideChromium().catch(giveUp);
makeEmptyApp();
console.log('Building both apps for release …');
const folders = {
  empty: await bundle('web', { project: EMPTY, folder: '.cache/start/empty' }),
  app: await bundle('web', { folder: '.cache/start/app' }),
};

const load = makeLoader();
const { chromium } = load('@playwright/test');
const { serveApp } = load('../e2e/appServer.ts');
const { startDemoSchool } = load('../demo-school/school.ts');
const { storeOf } = load('../e2e/phoneStore.ts');
const school = await startDemoSchool();
const served = { empty: await serveApp(folders.empty), app: await serveApp(folders.app) };
const browser = await chromium.launch({ executablePath });

const STARTS = {
  'an empty app': () => ({ app: 'empty', selector: '[role=main]' }),
  'the first start': () => ({ app: 'app', selector: '[aria-label="Agree and continue"]' }),
  'signed out': () => ({ app: 'app', selector: 'input[type=password]', stored: storeOf(school) }),
  'signed in': async () => {
    const stored = storeOf(school, await school.as('teacher'));
    return { app: 'app', selector: '[role=tab]', stored };
  },
};

const times = Object.fromEntries(Object.keys(STARTS).map(name => [name, []]));
for (let run = 0; run <= RUNS; run++) {
  for (const [name, prepare] of Object.entries(STARTS)) {
    const { app, ...start } = await prepare();
    const time = await measure(browser, served[app].url, start);
    // The first run only warms up.
    if (run) times[name].push(time);
  }
}

const empty = median(times['an empty app']);
let isTooSlow = false;
for (const [name, all] of Object.entries(times)) {
  const factor = median(all) / empty;
  // Who is signed in also waits for the school to answer, twice, which an empty app never does.
  if (name !== 'signed in') isTooSlow ||= factor > MOST;
  console.log(`${name.padEnd(16)} ${median(all).toFixed(0).padStart(5)} ms   × ${factor.toFixed(2)}`);
}
if (isTooSlow) console.error(`More than ${MOST} times what an empty app takes.`);

await browser.close();
for (const app of Object.values(served)) app.stop();
await school.stop();
process.exit(isTooSlow ? 1 : 0);
