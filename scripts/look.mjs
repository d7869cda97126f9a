// Saves pages of the app as pictures, as somebody of the demo school sees them.
import { mkdirSync } from 'node:fs';
import { relative } from 'node:path';
import { parseArgs } from 'node:util';
import { currentWebApp } from './bundle.mjs';
import { provideChromium } from './chromium.mjs';
import { giveUp, installPackages, makeLoader, root } from './run.mjs';

const USAGE = `npm run look -- librarian /library /library/books [--size 320x640] [--language am] [--theme dark] [--tap "Add a book"]

The first word is who looks: the name before the "@" of their address, or "nobody". Several sizes, languages and themes
are separated by commas. "--tap" presses a button of the page first.`;
const FOLDER = `${root}.cache/look/`;
/** The journeys' own moment: a Tuesday in the second term, during the second lesson. */
const NOW = new Date('2026-11-24T09:20:00+03:00');

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    size: { type: 'string', default: '412x915' },
    language: { type: 'string', default: 'en' },
    theme: { type: 'string', default: 'light,dark' },
    tap: { type: 'string' },
  },
});
const [who, ...paths] = positionals;
// One word alone names who looks but no page, so this ends before anything is installed or built.
if (!paths.length) {
  console.error(USAGE);
  process.exit(1);
}

await installPackages();
/**
 * An import at the top would be resolved before the packages are installed, so these modules are
 * loaded from here on.
 */
const load = makeLoader();
const { chromium } = load('@playwright/test');
// Both start by themselves while the school is being read.
const starting = [
  provideChromium().then(executablePath => chromium.launch({ executablePath })),
  currentWebApp(),
];
const { startDemoSchool } = load('../demo-school/school.ts');
const { serveApp } = load('../e2e/appServer.ts');
const { storeOf } = load('../e2e/phoneStore.ts');
const { watchReading } = load('../e2e/settled.ts');
const school = await startDemoSchool({ now: NOW });
const [browser, folder] = await Promise.all(starting).catch(giveUp);
const app = await serveApp(folder);
mkdirSync(FOLDER, { recursive: true });

/**
 * Each view has a browser context of its own, so views that run at once share neither stored
 * entries nor clock.
 */
async function look(path, size, language) {
  const [width, height] = size.split('x').map(Number);
  const context = await browser.newContext({
    viewport: { width, height },
    locale: 'en-GB',
    timezoneId: 'Africa/Addis_Ababa',
    reducedMotion: 'reduce',
    hasTouch: true,
  });
  const [page, person] = await Promise.all([
    context.newPage(),
    who === 'nobody' ? undefined : school.as(who),
  ]);
  page.on('pageerror', error => console.error(`${path}: ${error}`));
  // Installed before the page opens, so that its scripts start at the moment the school was
  // started with.
  await page.clock.install({ time: NOW });
  // The last two keys win over what storeOf gives. The theme stays "system" while the loop below
  // switches the browser's colour scheme.
  const stored = { ...storeOf(school, person), 'vorl.theme': 'system', 'vorl.locale': language };
  // A page within the page may have no store.
  await page.addInitScript(entries => window === top && Object.assign(localStorage, entries), stored);
  const settled = watchReading(page);
  await page.goto(app.url + path);
  // This is only reported; the picture is taken all the same.
  if (!(await settled())) console.error(`${path} is still loading.`);
  if (values.tap) {
    // A name also matches as part of a longer one; without first(), several matches would be an
    // error.
    await page.getByRole('button', { name: values.tap }).first().tap();
    await settled();
  }
  // What fades in has its time, too.
  await page.clock.runFor(1000);
  // Themes share one loaded page, whereas another size or language opens a new one.
  for (const theme of values.theme.split(',')) {
    await page.emulateMedia({ colorScheme: theme });
    // For "librarian", "/library/books" and the defaults, the first file is
    // librarian_library-books_412x915_en_light.png. The path "/" leaves nothing over and becomes
    // "home".
    const name = [who, path.replace(/^\W+|\W+$/g, '').replace(/\W+/g, '-') || 'home', size, language, theme];
    const file = `${FOLDER}${name.join('_')}.png`;
    await page.screenshot({ path: file });
    console.log(relative(process.cwd(), file));
  }
  await context.close();
}

/**
 * Two paths in two sizes and one language make four views, and with both default themes eight
 * pictures.
 */
const views = paths.flatMap(path =>
  values.size.split(',').flatMap(size => values.language.split(',').map(language => [path, size, language])),
);
await Promise.all(views.map(view => look(...view)));
await browser.close();
// Ends the process without first stopping the school and the app's server.
process.exit();
