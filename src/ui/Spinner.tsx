import { ActivityIndicator, type ActivityIndicatorProps } from 'react-native';
import { useI18n } from '@/i18n/app';

/** Turns while something is awaited, and says so to those who only hear the page. */
export function Spinner(looks: ActivityIndicatorProps) {
  const { t } = useI18n();
  return <ActivityIndicator aria-label={t('common.loading')} {...looks} />;
}
