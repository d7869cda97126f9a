import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { StateView } from '@/ui/StateView';

/** Stands in for a page whose reading failed. */
export function Failed({ error, retry }: { error: unknown; retry: () => void }) {
  const { t } = useI18n();
  return (
    <StateView
      icon="wifiOff"
      title={errorText(error, t)}
      action={{ label: t('common.retry'), onPress: retry }}
    />
  );
}
