import type { Page } from '@playwright/test';
import { PRIVACY_POLICY_VERSION } from '@/domain/privacyPolicy';
import type { DemoSchool, Person } from '../demo-school/school';
import { BLANK_PAGE } from './appServer';

/** What the phone of somebody who has used the app before has stored; without a person nobody is signed in. */
export const storeOf = (school: DemoSchool, person?: Person): Record<string, string> => ({
  'vorl.server': school.url,
  'vorl.welcome': JSON.stringify({ privacy: PRIVACY_POLICY_VERSION, intro: true }),
  ...(person && { 'vorl.refreshToken': person.refreshToken }),
  ...(person && !person.account.isPlatformUser && { 'vorl.schoolSlug': school.records.school.slug }),
});

/** Makes this all that the phone has stored; an empty text stores nothing. */
export async function putInStore(page: Page, appUrl: string, entries: Record<string, string>) {
  // The app that is open until now could write meanwhile.
  await page.goto(appUrl + BLANK_PAGE);
  await page.evaluate(settings => {
    localStorage.clear();
    sessionStorage.clear();
    for (const [key, value] of Object.entries(settings)) if (value) localStorage.setItem(key, value);
  }, entries);
}
