import { safeLink, webLink } from '@/device/safeLink';

const open = (address: string) => {
  // A page opened this way cannot reach back into the app.
  window.open(address, '_blank', 'noopener,noreferrer');
};

export const openLink = async (address: string): Promise<void> => open(safeLink(address));

export const openInAppBrowser = async (address: string): Promise<void> => open(webLink(address));

/** Browsers open a page only at the tap itself, so its tab opens first and then waits for the address. */
export const openFoundPage = async (finding: Promise<string | null | undefined>): Promise<void> => {
  const tab = window.open('', '_blank');
  try {
    const address = await finding;
    if (!address) tab?.close();
    else if (tab) {
      tab.opener = null;
      tab.location.replace(webLink(address));
    } else await openInAppBrowser(address);
  } catch (error) {
    tab?.close();
    throw error;
  }
};
