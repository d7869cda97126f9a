import type { Page } from '@playwright/test';
import { PRIVACY_POLICY_VERSION } from '@/domain/privacyPolicy';
import type { DemoSchool, Person } from '../demo-school/school';

/** What the phone of somebody who has used the app before has stored; without a person nobody is signed in. */
export const storeOf = (school: DemoSchool, person?: Person): Record<string, string> => ({
  'vorl.server': school.url,
  'vorl.welcome': JSON.stringify({ privacy: PRIVACY_POLICY_VERSION, intro: true }),
  ...(person && { 'vorl.refreshToken': person.refreshToken }),
  ...(person && !person.account.isPlatformUser && { 'vorl.schoolSlug': school.records.school.slug }),
});

/** Opens a page of the app on a phone that has stored this and nothing else; an empty text stores nothing. */
export async function openWithStore(page: Page, url: string, entries: Record<string, string>) {
  // Before the app itself runs, which saves the loading of another page.
  const filling = await page.addInitScript(settings => {
    localStorage.clear();
    sessionStorage.clear();
    for (const [key, value] of Object.entries(settings)) if (value) localStorage.setItem(key, value);
  }, entries);
  await page.goto(url);
  await filling.dispose();
}
