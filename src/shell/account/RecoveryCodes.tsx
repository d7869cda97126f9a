import { useState } from 'react';
import { View } from 'react-native';
import { copyText } from '@/device/clipboard';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useToast } from '@/ui/toast';

interface RecoveryCodesProps {
  codes: string[] | null;
  /** After this nobody can see them again. */
  onSaved: () => void;
}

export function RecoveryCodes({ codes, onSaved }: RecoveryCodesProps) {
  const { t } = useI18n();
  const palette = usePalette();
  const toast = useToast();
  // The sheet still shows them while it moves out.
  const [shown, setShown] = useState(codes);
  if (codes && codes !== shown) setShown(codes);

  const copy = async () => {
    await copyText((shown ?? []).join('\n'));
    toast.info(t('common.copied'));
  };
  return (
    <Sheet
      open={!!codes}
      onClose={onSaved}
      title={t('security.saveCodes')}
      subtitle={t('security.saveCodesHint')}
      footer={<Button label={t('security.savedThem')} onPress={onSaved} />}
    >
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: 10 }}>
        {shown?.map(code => (
          <View
            key={code}
            style={{
              width: '48%',
              paddingVertical: 12,
              borderWidth: 1,
              borderColor: palette.separator,
              borderRadius: radius.sm,
            }}
          >
            <Text selectable style={{ letterSpacing: 1, textAlign: 'center' }}>
              {code}
            </Text>
          </View>
        ))}
      </View>
      <Button
        variant="tinted"
        icon="copy"
        label={t('common.copy')}
        onPress={copy}
        style={{ marginTop: space.lg }}
      />
    </Sheet>
  );
}
