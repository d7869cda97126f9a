import { useI18n } from '@/i18n/app';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { listed } from '@/ui/words';

/** The labels of the fields that are still blank. */
export const missingOf = (fields: Record<string, string | undefined>) =>
  Object.keys(fields).filter(label => !fields[label]?.trim());

/** The first few say where to look; all of them would cover the form. */
const NAMED = 2;

/** Stands above the grey button of a long form and says what it waits for. */
export function StillMissing({ fields: labels }: { fields: readonly string[] }) {
  const { t } = useI18n();
  if (!labels.length) return null;
  const fields = listed(labels.slice(0, NAMED));
  const count = labels.length - NAMED;
  return (
    <Text variant="footnote" tone="secondary" style={{ textAlign: 'center', paddingBottom: space.sm }}>
      {count > 0 ? t('saving.missingMore', { fields, count }) : t('saving.missing', { fields })}
    </Text>
  );
}
