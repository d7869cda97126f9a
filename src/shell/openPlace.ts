import { router, type Href } from 'expo-router';
import { openLink } from '@/device/links';
import { isAppRoute } from '@/device/safeLink';

/**
 * Opens a place that the school has named: a page of the app, or a web page, a telephone number or a mail
 * address outside it. Anything else leads nowhere.
 */
export function openPlace(place: unknown): void {
  if (isAppRoute(place)) router.push(place as Href);
  else if (typeof place === 'string') openLink(place).catch(() => {});
}
