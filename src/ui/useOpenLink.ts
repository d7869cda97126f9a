import { errorText } from '@/client/errorText';
import { openLink } from '@/device/links';
import { safeLink } from '@/device/safeLink';
import { useI18n } from '@/i18n/app';
import { useToast } from '@/ui/toast';

/**
 * Opens a web page, a telephone number or a mail address outside the app, and says so where that is not possible.
 * Given `webLink`, it opens web pages alone.
 */
export function useOpenLink(allowed = safeLink) {
  const { t } = useI18n();
  const toast = useToast();
  /** `what` names it in the message: "Open the receipt". */
  return (address: string, what: string) =>
    void (async () => openLink(allowed(address)))().catch(error => toast.error(what, errorText(error, t)));
}
