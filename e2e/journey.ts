import { test as base, type Page } from '@playwright/test';
import { PRIVACY_POLICY_VERSION } from '@/domain';
import { startDemoSchool, type DemoSchool } from '../demo-school/school';
import { serveApp } from './appServer';

export { expect } from '@playwright/test';

interface Opening {
  /** Who is signed in: the name before the "@" of their address. Nobody, when absent. */
  as?: string;
  /** The page to open. */
  at?: string;
  /** What the phone has stored besides; an empty text takes an entry away. */
  stored?: Record<string, string>;
}

interface Journey {
  /** The moment at which the journey happens, on the phone and at the school. */
  now: string;
  /** A fresh demo school, for this test alone. */
  school: DemoSchool;
  /** Opens the app as somebody who has used it before. */
  open: (options?: Opening) => Promise<Page>;
}

export const test = base.extend<Journey, { appUrl: string }>({
  appUrl: [
    // eslint-disable-next-line no-empty-pattern -- the runner reads from this pattern what to prepare
    async ({}, provide) => {
      const app = await serveApp();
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
    await provide(async ({ as, at = '/', stored = {} } = {}) => {
      const person = as ? await school.as(as) : null;
      const entries: Record<string, string> = {
        'vorl.server': school.url,
        'vorl.welcome': JSON.stringify({ privacy: PRIVACY_POLICY_VERSION, intro: true }),
        'vorl.refreshToken': person?.refreshToken ?? '',
        'vorl.schoolSlug': person && !person.account.isPlatformUser ? school.records.school.slug : '',
        ...stored,
      };
      await page.clock.install({ time: new Date(now) });
      await page.addInitScript(settings => {
        // Once only: a page that is loaded again finds what the app has stored since.
        if (localStorage.getItem('journey')) return;
        localStorage.setItem('journey', 'begun');
        for (const [key, value] of Object.entries(settings)) if (value) localStorage.setItem(key, value);
      }, entries);
      await page.goto(appUrl + at);
      return page;
    });
  },
});
