import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

/** The labels of the fields that are still blank. */
export const missingOf = (fields: Record<string, string | undefined>) =>
  Object.keys(fields).filter(label => !fields[label]?.trim());

/** The first few say where to look; all of them would cover the form. */
const NAMED = 2;

/** Stands above the grey button of a long form and says what it waits for. */
export function StillMissing({ fields }: { fields: readonly string[] }) {
  if (!fields.length) return null;
  const others = fields.length - NAMED;
  const named = fields.slice(0, NAMED).join(', ');
  return (
    <Text variant="footnote" tone="secondary" style={{ textAlign: 'center', paddingBottom: space.sm }}>
      {`Still missing: ${named}${others > 0 ? ` and ${others} more` : ''}`}
    </Text>
  );
}
