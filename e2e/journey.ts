import { expect, test as base, type Locator, type Page, type Route } from '@playwright/test';
import { startDemoSchool, type DemoSchool } from '../demo-school/school';
import { serveApp } from './appServer';
import { openWithStore, storeOf } from './phoneStore';

export { expect };

/** The button with exactly this name, or one that fits a pattern. */
export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

/** Opens a field that offers a list, and takes one of its options. */
export async function choose(page: Page, field: string, option: string | RegExp) {
  await button(page, field).click();
  await button(page, option).last().click();
  // The list gives the focus back as it goes, which may scroll to the field: a press at that moment would miss.
  await expect(button(page, field)).toBeFocused();
}

/** A button of the question that lies above everything else. A `tap` counts only once somebody can have read it. */
export const inQuestion = (page: Page, name: string) =>
  page.getByRole('alertdialog').getByRole('button', { name, exact: true });

/**
 * For who means it: the second of two taps on one spot within a second begins no change. The second begins anew where the
 * school has answered meanwhile.
 */
export async function aSecondLater(page: Page) {
  const hasAnswered = () =>
    page.waitForEvent('requestfinished', { timeout: 1100 }).then(
      () => true,
      () => false,
    );
  while (await hasAnswered());
  // A busy page hears of an answer later than that, and counts from there.
  await page.clock.runFor(1000);
}

/** Keeps the finger on a control for as long as the phone wants it there. */
export async function hold(control: Locator) {
  const page = control.page();
  await control.hover();
  await page.mouse.down();
  await page.clock.runFor(1000);
  await page.mouse.up();
}

/** Types a word without a pause, however slow this computer is: the phone's clock stands still meanwhile. */
export async function typeQuickly(field: Locator, word: string) {
  const page = field.page();
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 5000));
  await field.pressSequentially(word);
  await page.clock.resume();
}

/** A finger that comes down on one spot, at the moments that it is given, however slow this computer is. */
export const fingerOn = async (control: Locator) => {
  const page = control.page();
  // What the page has just scrolled to, or still lies under a sheet that sinks, takes no touch yet.
  await control.tap({ trial: true });
  const { x, y, width, height } = (await control.boundingBox())!;
  return async (moment: number) => {
    await page.evaluate(
      value => Object.defineProperty(Event.prototype, 'timeStamp', { value, configurable: true }),
      moment,
    );
    await page.touchscreen.tap(x + width / 2, y + height / 2);
  };
};

/** Waits for so many of them while the phone's clock is stopped, which goes on only as far as the page needs to draw them. */
export const expectDrawn = (items: Locator, count: number) =>
  expect
    .poll(async () => {
      await items.page().clock.runFor(20);
      return items.count();
    })
    .toBe(count);

/** Presses a button that asks for files, and gives it these, by their names; the ending tells the kind. */
export async function chooseFiles(opener: Locator, files: Record<string, string | Buffer>) {
  const chooser = opener.page().waitForEvent('filechooser');
  await opener.click();
  const chosen = Object.entries(files).map(([name, content]) => ({
    name,
    mimeType: '',
    buffer: Buffer.from(content),
  }));
  await (await chooser).setFiles(chosen);
}

/** Answers a question to the school in its place. */
export const answer = (page: Page, path: string, json: unknown) =>
  page.route(`**/api/v1${path}`, route =>
    route.fulfill({ json, headers: { 'Access-Control-Allow-Origin': '*' } }),
  );

/** The line breaks before the school has heard of a change. A mere question passes by. */
export const loseCall = (route: Route) =>
  route.request().method() === 'GET' ? route.continue() : route.abort();

/** The school does what it is asked, and the line breaks before it can say so. A mere question passes by. */
export const loseAnswer = async (route: Route) => {
  if (route.request().method() === 'GET') return route.fallback();
  await route.fetch();
  await route.abort();
};

/** What `page.route` takes. */
type Address = Parameters<Page['route']>[0];

/**
 * The line breaks with the next change, and stays dead until somebody calls the function that this gives. The school has
 * done what it was asked, unless `change` says otherwise.
 */
export const breakLine = async (page: Page, address: Address, change = loseAnswer) => {
  let isDead = false;
  const step = async (route: Route) => {
    const isChange = route.request().method() !== 'GET';
    isDead ||= isChange;
    if (!isDead) return route.fallback();
    return isChange ? change(route) : route.abort();
  };
  await page.route(address, step);
  return () => page.unroute(address, step);
};

/** Holds back all that is sent to an address, until somebody calls the function that this gives: at least one call. */
export const holdBack = async (page: Page, address: Address, then = (route: Route) => route.continue()) => {
  let letGo = () => {};
  const free = new Promise<void>(resolve => (letGo = resolve));
  let held = 0;
  await page.route(address, async route => {
    held++;
    await free;
    await then(route);
  });
  return async () => {
    await expect.poll(() => held).toBeGreaterThan(0);
    letGo();
  };
};

/** Keeps the print dialog shut, which would hold the browser up, and gives the paper that is printed next. */
export async function paperOf(page: Page) {
  await page.evaluate(() => {
    const { append } = document.body;
    document.body.append = (...nodes) => {
      append.apply(document.body, nodes);
      for (const node of nodes) {
        if (node instanceof HTMLIFrameElement) node.contentWindow!.print = () => {};
      }
    };
  });
  return page.frameLocator('iframe[sandbox]').last();
}

/** Invites a new teacher, and gives the path of the link to follow. */
export async function inviteSelam(school: DemoSchool) {
  const office = await school.as('school.admin');
  const selam = { firstName: 'Selam', lastName: 'Girma', email: 'selam@selam.example', roles: ['TEACHER'] };
  const { invitationToken } = await office.post('/people', selam);
  return `/accept-invitation?token=${invitationToken}`;
}

interface Opening {
  /** Who is signed in: the name before the "@" of their address. Nobody, when absent. */
  as?: string;
  /** The page to open. */
  at?: string;
  /** What the phone has stored besides; an empty text takes an entry away. */
  stored?: Record<string, string>;
}

export interface Journey {
  /** The moment at which the journey happens, on the phone and at the school. */
  now: string;
  /** A fresh demo school, for this test alone. */
  school: DemoSchool;
  /** Opens the app as somebody who has used it before. The phone forgets who had it until then. */
  open: (options?: Opening) => Promise<Page>;
}

export const test = base.extend<Journey, { appUrl: string }>({
  appUrl: [
    // eslint-disable-next-line no-empty-pattern -- the runner reads from this pattern what to prepare
    async ({}, provide) => {
      const app = await serveApp(process.env.APP!);
      await provide(app.url);
      app.stop();
    },
    { scope: 'worker' },
  ],

  // A Tuesday in the second term, during the second lesson.
  now: ['2026-11-24T09:20:00+03:00', { option: true }],

  school: async ({ now }, provide) => {
    const school = await startDemoSchool({ now: new Date(now) });
    await provide(school);
    await school.stop();
  },

  open: async ({ page, school, appUrl, now }, provide) => {
    await page.clock.install({ time: new Date(now) });
    // Until it is gone, a sheet that sinks covers the page, and its buttons and fields pass for those of the page.
    await page.addLocatorHandler(page.getByTestId('sinking').first(), async () => {});
    await provide(async ({ as, at = '/', stored } = {}) => {
      const person = as ? await school.as(as) : undefined;
      await openWithStore(page, appUrl + at, { ...storeOf(school, person), ...stored });
      return page;
    });
    // The page may still be reading something through a journey's hands when the school closes.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
});
