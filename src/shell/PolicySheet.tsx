/*
 * Shows the privacy policy in a sheet over the current page, with the policy's version as its
 * subtitle.
 */
import { useI18n } from '@/i18n/app';
import { PolicyText, usePolicyVersion } from '@/shell/PolicyText';
import { Sheet } from '@/ui/Sheet';

export function PolicySheet({ onClose }: { onClose: () => void }) {
  const { t } = useI18n();
  return (
    <Sheet onClose={onClose} title={t('welcome.policyTitle')} subtitle={usePolicyVersion()}>
      <PolicyText />
    </Sheet>
  );
}
