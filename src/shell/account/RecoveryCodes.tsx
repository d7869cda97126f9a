/*
 * Shows a set of recovery codes in a bottom sheet with one button to copy them. The parent drives
 * it through `codes`: a list opens the sheet, and closing it or pressing the button calls
 * `onSaved`, after which the parent is expected to drop the list.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { radius, usePalette } from '@/ui/tokens';
import { CopyButton } from './CopyButton';

interface RecoveryCodesProps {
  codes?: string[];
  /** After this nobody can see them again. */
  onSaved: () => void;
}

/**
 * An empty array is truthy, so it opens the sheet too; only a missing list keeps it closed.
 */
export function RecoveryCodes({ codes, onSaved }: RecoveryCodesProps) {
  const { t } = useI18n();
  return (
    <Sheet
      open={!!codes}
      onClose={onSaved}
      title={t('security.saveCodes')}
      subtitle={t('security.saveCodesHint')}
      footer={<Button label={t('security.savedThem')} onPress={onSaved} />}
    >
      <Codes codes={codes ?? []} />
    </Sheet>
  );
}

/**
 * `useState` reads its argument on the first render alone, so a later fall back to `[]` leaves the
 * grid intact. Each code is its own React key, so the list must hold no duplicates.
 */
function Codes({ codes }: { codes: string[] }) {
  const palette = usePalette();
  // The sheet still shows them while it moves out, and forgets them with it.
  const [shown] = useState(codes);
  return (
    <>
      <View style={styles.grid}>
        {shown.map(code => (
          <View key={code} style={[styles.cell, { borderColor: palette.separator }]}>
            <Text selectable style={{ letterSpacing: 1, textAlign: 'center' }}>
              {code}
            </Text>
          </View>
        ))}
      </View>
      <CopyButton variant="tinted" text={shown.join('\n')} />
    </>
  );
}

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 10 },
  cell: {
    width: '48%',
    paddingVertical: 12,
    borderWidth: StyleSheet.hairlineWidth,
    borderRadius: radius.sm,
  },
});
