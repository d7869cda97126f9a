import { openURL } from 'expo-linking';
import { openBrowserAsync, WebBrowserPresentationStyle } from 'expo-web-browser';
import { safeLink, webLink } from '@/device/safeLink';

/** Hands an address to the phone: the browser, the dialler or the mail app opens it outside the app. */
export const openLink = async (address: string): Promise<void> => {
  await openURL(safeLink(address));
};

/** Opens a web page in a browser sheet over the app. */
export const openInAppBrowser = async (address: string): Promise<void> => {
  await openBrowserAsync(webLink(address), {
    presentationStyle: WebBrowserPresentationStyle.PAGE_SHEET,
  });
};

/** The same once the address is known; without one nothing opens. `outside` leaves the app free to be used beside it. */
export const openFoundPage = async (
  finding: Promise<string | null | undefined>,
  { outside = false } = {},
): Promise<void> => {
  const address = await finding;
  if (address) await (outside ? openLink : openInAppBrowser)(address);
};
