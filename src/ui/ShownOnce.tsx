import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { confirm } from '@/ui/confirm';
import { CopyButton } from '@/ui/CopyButton';
import { ReadButton } from '@/ui/ReadButton';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';

/** Characters that fit on one line in large letters, on the smallest phone. */
const SHORT = 16;

export type Secret = { label?: string; value: string };

export type ShownOnceProps = {
  title: string;
  /** Says that nobody can see this again. */
  subtitle: string;
  secrets: readonly Secret[];
  /** What the copy button takes, where that is not all of them. */
  copied?: string;
  /** The button that closes the sheet, in the words of somebody who has written it down. */
  done: string;
  onClose: () => void;
  /** What else there is to know. */
  children?: ReactNode;
};

/**
 * What the school shows only once: a new password, the key of a device, recovery codes. Opened with `useSheet`, it
 * belongs to one opening and is forgotten when the sheet has closed. It goes nowhere else: into no toast, no
 * address, no cache.
 */
export function ShownOnce({ title, subtitle, secrets, copied, done, onClose, children }: ShownOnceProps) {
  const palette = usePalette();
  const { t } = useI18n();
  const isSingle = secrets.length === 1;
  const written = secrets.map(({ label, value }) => (label ? `${label}: ${value}` : value)).join('\n');
  return (
    <Sheet
      title={title}
      subtitle={subtitle}
      // A touch beside the sheet must not take away what nobody can look up.
      onClose={async () => {
        if (await confirm(title, done, t('common.cancel'), subtitle)) onClose();
      }}
      footer={<ReadButton label={done} onPress={onClose} />}
    >
      <View style={styles.grid}>
        {secrets.map(({ label, value }) => (
          <View
            key={`${label} ${value}`}
            style={[styles.cell, (isSingle || label) && styles.wide, { borderColor: palette.separator }]}
          >
            {label && (
              <Text variant="footnote" tone="secondary" style={styles.centred}>
                {label}
              </Text>
            )}
            <Text
              selectable
              variant={(isSingle || label) && value.length <= SHORT ? 'title2' : 'body'}
              style={[styles.centred, styles.value]}
            >
              {value}
            </Text>
          </View>
        ))}
      </View>
      <CopyButton variant="tinted" text={copied ?? (isSingle ? secrets[0]!.value : written)} />
      {children}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 10 },
  cell: {
    width: '48%',
    gap: space.xs,
    padding: space.md,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.sm,
  },
  wide: { width: '100%' },
  centred: { textAlign: 'center' },
  // Somebody copies it by hand, and must tell a 0 from an O.
  value: { fontFamily: 'monospace', letterSpacing: 1 },
});
