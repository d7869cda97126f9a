import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { mfa } from '@/client/endpoints/mfa';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { CopyButton } from '@/ui/CopyButton';
import { Field } from '@/ui/Field';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { ShownOnce } from '@/ui/ShownOnce';
import { Skeleton } from '@/ui/Skeleton';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';

const FEWEST_CODES = 2;

type Secret = { secret: string; qrCodeDataUrl: string };

/** Turns the two-step sign-in on and off, and makes new recovery codes. */
export function TwoStep() {
  const { t } = useI18n();
  const [code, setCode] = useState('');
  /** What the authenticator app has to learn, while the two-step sign-in is being set up. */
  const [secret, setSecret] = useState<Secret | null>(null);
  const [asked, setAsked] = useState<'turnOff' | 'newCodes' | null>(null);

  const trimmed = code.trim();
  const hasCode = trimmed.length >= 6;
  const status = useQuery({ queryKey: ['mfa', 'status'], queryFn: mfa.status });
  const newCodes = useSheet<readonly string[]>();
  const settled = () => {
    setAsked(null);
    setCode('');
  };
  const refusable = { touches: [['mfa']], failed: t('security.codeRefused') };

  const setUp = useChange(mfa.setup, { failed: t('security.couldNotStart'), onDone: setSecret });
  const turnOn = useChange(() => mfa.confirm(trimmed), {
    ...refusable,
    lookUp: async () => ((await mfa.status()).enabled ? { recoveryCodes: [] } : undefined),
    done: t('security.mfaOn'),
    onDone: ({ recoveryCodes }) => {
      setSecret(null);
      settled();
      if (recoveryCodes.length) newCodes.open(recoveryCodes);
      // They were lost with the answer, and nobody can look them up: new ones take their place.
      else ask('newCodes');
    },
  });
  const turnOff = useChange(() => mfa.disable(trimmed), {
    ...refusable,
    lookUp: async () => !(await mfa.status()).enabled || undefined,
    done: t('security.mfaOff'),
    onDone: settled,
  });
  const renew = useChange(() => mfa.regenerateRecoveryCodes(trimmed), {
    ...refusable,
    done: [t('security.newCodes'), t('security.oldCodesDead')],
    onDone: ({ recoveryCodes }) => {
      settled();
      newCodes.open(recoveryCodes);
    },
  });

  const ask = (what: 'turnOff' | 'newCodes') => {
    setCode('');
    setAsked(what);
  };
  const codeField = (
    <Field
      label={t('security.codeFromApp')}
      value={code}
      onChangeText={setCode}
      keyboardType="number-pad"
      autoComplete="one-time-code"
      maxLength={20}
      placeholder="000000"
    />
  );

  return (
    <Section plain title={t('security.mfa')} footer={t('security.mfaHint')}>
      <Card gap="lg">
        <View style={styles.head}>
          <Text variant="headline">{t('security.mfaStatus')}</Text>
          {status.data && (
            <Pill
              label={t(status.data.enabled ? 'security.on' : 'security.off')}
              tone={status.data.enabled ? 'positive' : 'caution'}
            />
          )}
        </View>
        {status.isPending ? (
          <Skeleton height={44} />
        ) : status.data?.enabled ? (
          <>
            <Text tone="secondary">
              {t('security.codesLeft', { count: status.data.recoveryCodesRemaining })}
            </Text>
            {status.data.recoveryCodesRemaining <= FEWEST_CODES && (
              <Banner tone="caution" title={t('security.runningLow')} />
            )}
            <Button variant="tinted" label={t('security.newCodes')} onPress={() => ask('newCodes')} />
            <Button variant="destructive" label={t('security.turnOff')} onPress={() => ask('turnOff')} />
          </>
        ) : secret ? (
          <>
            <SecretToLearn {...secret} />
            {codeField}
            <Button
              label={t('security.turnOn')}
              busy={turnOn.busy}
              disabled={!hasCode}
              onPress={turnOn.run}
            />
            <Button variant="plain" label={t('common.cancel')} onPress={() => setSecret(null)} />
          </>
        ) : (
          <>
            <Text tone="secondary">{t('security.recommended')}</Text>
            <Button
              icon="lock"
              label={t('security.setUp')}
              busy={setUp.busy}
              onPress={() => {
                setCode('');
                setUp.run();
              }}
            />
          </>
        )}
      </Card>
      <Sheet
        open={asked === 'turnOff'}
        onClose={() => setAsked(null)}
        title={t('security.turnOffTitle')}
        subtitle={t('security.turnOffHint')}
        footer={
          <Button
            variant="destructive"
            label={t('security.turnOff')}
            busy={turnOff.busy}
            disabled={!hasCode}
            onPress={turnOff.run}
          />
        }
      >
        {codeField}
      </Sheet>
      <Sheet
        open={asked === 'newCodes'}
        onClose={() => setAsked(null)}
        title={t('security.newCodes')}
        subtitle={t('security.newCodesHint')}
        footer={
          <Button label={t('security.makeCodes')} busy={renew.busy} disabled={!hasCode} onPress={renew.run} />
        }
      >
        {codeField}
      </Sheet>
      {newCodes.show((codes, close) => (
        <ShownOnce
          title={t('security.saveCodes')}
          subtitle={t('security.saveCodesHint')}
          secrets={codes.map(value => ({ value }))}
          done={t('security.savedThem')}
          onClose={close}
        />
      ))}
    </Section>
  );
}

/** What the authenticator app has to learn, as a picture and as text. */
function SecretToLearn({ secret, qrCodeDataUrl }: Secret) {
  const { t } = useI18n();
  const palette = usePalette();
  return (
    <>
      <View style={styles.picture}>
        <Image source={{ uri: qrCodeDataUrl }} resizeMode="contain" style={{ width: 200, height: 200 }} />
      </View>
      <Text tone="secondary">{t('security.scan')}</Text>
      <View style={[styles.secret, { backgroundColor: palette.surfaceMuted }]}>
        <Text selectable style={{ letterSpacing: 1.5, textAlign: 'center' }}>
          {secret}
        </Text>
      </View>
      <CopyButton variant="plain" text={secret} />
    </>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  picture: {
    alignSelf: 'center',
    padding: space.md,
    borderRadius: radius.md,
    backgroundColor: '#FFFFFF',
  },
  secret: { padding: space.md, borderRadius: radius.sm },
});
