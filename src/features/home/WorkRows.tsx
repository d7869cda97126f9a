/*
 * Turns work items into rows with their counts, or into a single all-clear row when there are
 * none.
 */
import type { WorkItem } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { featureOf } from '@/shell/menu';
import { openPlace } from '@/shell/openPlace';
import { Row } from '@/ui/Row';

/** What waits for a member of staff, as the school lists it. */
export function WorkRows({ items }: { items: readonly WorkItem[] }) {
  const { t } = useI18n();
  if (!items.length) return <Row icon="check" hue="green" title={t('staff.allClear')} />;
  return items.map(({ key, label, detail, count, href, tone }) => {
    // The feature is looked up by path alone, so "/inbox?tab=new" is matched as "/inbox"; the tap
    // still opens the full address. Its icon and hue give way to those of a critical tone.
    const feature = featureOf(href.split('?')[0]);
    return (
      <Row
        key={key}
        icon={tone === 'critical' ? 'warning' : feature.icon}
        hue={tone === 'critical' ? 'rose' : tone === 'caution' ? 'amber' : feature.hue}
        title={label}
        detail={detail ?? undefined}
        value={String(count)}
        onPress={() => openPlace(href)}
      />
    );
  });
}
