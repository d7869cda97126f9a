import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { StateView } from '@/ui/StateView';

export type FailedProps = {
  error: unknown;
  /** What the page calls this failure; the reason then stands below it. */
  title?: string;
  retry: () => unknown;
};

/** Stands in for a page whose reading failed. */
export function Failed({ error, title, retry }: FailedProps) {
  const { t } = useI18n();
  const reason = errorText(error, t);
  return (
    <StateView
      icon="wifiOff"
      title={title ?? reason}
      detail={title && reason}
      action={{ label: t('common.retry'), onPress: retry }}
    />
  );
}
