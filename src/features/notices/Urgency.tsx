import type { NotificationPriority } from '@/domain';
import { useI18n } from '@/i18n/app';
import { Text } from '@/ui/Text';

/** Says at the head of a line that a notice is important or urgent; most notices are neither. */
export function Urgency({ priority }: { priority: NotificationPriority }) {
  const { t } = useI18n();
  if (priority !== 'HIGH' && priority !== 'CRITICAL') return null;
  const isCritical = priority === 'CRITICAL';
  return (
    <Text variant="footnote" tone={isCritical ? 'critical' : 'caution'} style={{ fontWeight: '600' }}>
      {isCritical ? t('notices.urgent') : t('notices.important')}
      {' · '}
    </Text>
  );
}
