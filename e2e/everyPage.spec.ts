import { readFileSync } from 'node:fs';
import type { Browser, Page } from '@playwright/test';
import type { DemoSchool, Person } from '../demo-school/school';
import { expect, test } from './journey';
import { openWithStore, storeOf } from './phoneStore';
import { watchReading } from './settled';
import { addressOf, PAGES, visitorOf } from './visits';

/** Run side by side. */
const PARTS = 8;

const AXE = readFileSync(require.resolve('axe-core/axe.min.js'), 'utf8');
const NAMES = [
  'aria-command-name',
  'aria-dialog-name',
  'aria-input-field-name',
  'aria-meter-name',
  'aria-progressbar-name',
  'aria-toggle-field-name',
  'button-name',
  'image-alt',
  'input-button-name',
  'label',
  'link-name',
  'role-img-alt',
  'select-name',
  'svg-img-alt',
];

/** The controls that nobody can tell who only hears the page. */
const nameless = (page: Page) =>
  page.evaluate(async rules => {
    const { axe } = window as unknown as { axe: typeof import('axe-core') };
    const { violations } = await axe.run({ runOnly: rules, resultTypes: ['violations'] });
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html.slice(0, 200)}`));
  }, NAMES);

/** What stands out of the window at its side, but for strips that are there to be pushed sideways. */
const sticksOut = (page: Page) =>
  page.evaluate(() => {
    const isStrip = (element: Element | null): boolean =>
      !!element &&
      (/auto|scroll/.test(getComputedStyle(element).overflowX) || isStrip(element.parentElement));
    return [...document.querySelectorAll('#root *')]
      .filter(element => {
        const { left, right, width, height } = element.getBoundingClientRect();
        const isOut = width && height && (right > innerWidth + 1 || left < -1);
        return isOut && element.checkVisibility({ opacityProperty: true }) && !isStrip(element.parentElement);
      })
      .slice(0, 3)
      .map(element => `stands out at the side: ${element.outerHTML.slice(0, 200)}`);
  });

interface Phone {
  page: Page;
  settled: () => Promise<boolean>;
  /** What has gone wrong on it. */
  errors: string[];
}

/** A phone on which somebody is signed in. */
async function phoneOf(
  browser: Browser,
  appUrl: string,
  store: Record<string, string>,
  now: string,
): Promise<Phone> {
  const context = await browser.newContext({
    viewport: { width: 320, height: 640 },
    reducedMotion: 'reduce',
  });
  const page = await context.newPage();
  const errors: string[] = [];
  page.on('pageerror', error => errors.push(`throws ${error.message}`));
  page.on('console', message => {
    // The journey's clock is a script, which a paper or a card in a frame of its own doesn't let in.
    if (/^Blocked script execution in 'about:srcdoc'/.test(message.text())) return;
    if (message.type() === 'error') errors.push(`reports ${message.text()} ${message.location().url}`);
  });
  await page.clock.install({ time: new Date(now) });
  const settled = watchReading(page);
  await openWithStore(page, appUrl, { ...store, 'vorl.theme': 'system' });
  await settled();
  await page.evaluate(AXE);
  return { page, settled, errors };
}

/** Goes to a page as the browser's own buttons do, without loading the app again, and says what is wrong with it. */
async function faultsOf({ page, settled, errors }: Phone, address: string) {
  errors.length = 0;
  await page.emulateMedia({ colorScheme: 'light' });
  await page.evaluate(path => {
    history.pushState(null, '', path);
    dispatchEvent(new PopStateEvent('popstate'));
  }, address);
  const faults = (await settled()) ? [] : ['is still loading'];
  const { pathname } = new URL(page.url());
  if (pathname !== address.split('?')[0]) faults.push(`leads to ${pathname}`);
  faults.push(...(await nameless(page)), ...(await sticksOut(page)));
  await page.emulateMedia({ colorScheme: 'dark' });
  faults.push(...(await sticksOut(page)), ...errors);
  return [...new Set(faults)];
}

/** The pages of one part. Those of one person follow each other, for a phone on which to sign in takes longest. */
function pagesOf(part: number, school: DemoSchool) {
  const pages = PAGES.map(place => ({ ...place, name: visitorOf(place, school) }));
  pages.sort((a, b) => (a.name ?? '').localeCompare(b.name ?? ''));
  const [from, to] = [part, part + 1].map(count => Math.round((count * pages.length) / PARTS));
  return pages.slice(from, to);
}

for (let part = 0; part < PARTS; part++) {
  test(`every page fits a small phone and can be heard (${part + 1})`, async ({
    browser,
    school,
    appUrl,
    now,
  }) => {
    test.setTimeout(120_000);
    const phones = new Map<string | undefined, Phone & { person?: Person }>();
    const problems: string[] = [];

    for (const { route, name } of pagesOf(part, school)) {
      if (!phones.has(name)) {
        const person = name ? await school.as(name) : undefined;
        phones.set(name, { ...(await phoneOf(browser, appUrl, storeOf(school, person), now)), person });
      }
      const { person, ...phone } = phones.get(name)!;
      const found = await addressOf(route, person, school).then(
        address => faultsOf(phone, address),
        (reason: Error) => [reason.message],
      );
      problems.push(...found.map(fault => `${route} as ${name ?? 'nobody'}: ${fault}`));
    }
    expect(problems).toEqual([]);
  });
}
