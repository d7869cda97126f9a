import { safeLink, webLink } from '@/device/safeLink';

const open = (address: string) => {
  // A page opened this way cannot reach back into the app.
  window.open(address, '_blank', 'noopener,noreferrer');
};

export const openLink = async (address: string): Promise<void> => open(safeLink(address));

export const openInAppBrowser = async (address: string): Promise<void> => open(webLink(address));
