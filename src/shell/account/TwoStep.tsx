import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { mfa } from '@/client/endpoints/mfa';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Skeleton } from '@/ui/Skeleton';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useToast } from '@/ui/toast';
import { CopyButton } from './CopyButton';
import { RecoveryCodes } from './RecoveryCodes';

const FEWEST_CODES = 2;

/** Secrets are gone from memory as soon as the page has done with them. */
const SECRET = { gcTime: 0 };

/** Turns the two-step sign-in on and off, and makes new recovery codes. */
export function TwoStep() {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const status = useQuery({ queryKey: ['mfa', 'status'], queryFn: mfa.status });
  const [code, setCode] = useState('');
  const [asked, setAsked] = useState<'turnOff' | 'newCodes' | null>(null);

  const trimmed = code.trim();
  const hasCode = trimmed.length >= 6;
  const settled = () => {
    setAsked(null);
    setCode('');
    void cache.invalidateQueries({ queryKey: ['mfa'] });
  };
  const refused = (error: Error) => toast.error(t('security.codeRefused'), errorText(error, t));

  const setup = useMutation({
    ...SECRET,
    mutationFn: mfa.setup,
    onError: error => toast.error(t('security.couldNotStart'), errorText(error, t)),
  });
  const turnOn = useMutation({
    ...SECRET,
    mutationFn: () => mfa.confirm(trimmed),
    onSuccess: () => {
      setup.reset();
      settled();
      toast.success(t('security.mfaOn'));
    },
    onError: refused,
  });
  const turnOff = useMutation({
    mutationFn: () => mfa.disable(trimmed),
    onSuccess: () => {
      settled();
      toast.success(t('security.mfaOff'));
    },
    onError: refused,
  });
  const renew = useMutation({
    ...SECRET,
    mutationFn: () => mfa.regenerateRecoveryCodes(trimmed),
    onSuccess: () => {
      settled();
      toast.success(t('security.newCodes'), t('security.oldCodesDead'));
    },
    onError: refused,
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
      <Card style={{ gap: space.lg }}>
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
        ) : setup.data ? (
          <>
            <Secret {...setup.data} />
            {codeField}
            <Button
              label={t('security.turnOn')}
              busy={turnOn.isPending}
              disabled={!hasCode}
              onPress={() => turnOn.mutate()}
            />
            <Button variant="plain" label={t('common.cancel')} onPress={setup.reset} />
          </>
        ) : (
          <>
            <Text tone="secondary">{t('security.recommended')}</Text>
            <Button
              icon="lock"
              label={t('security.setUp')}
              busy={setup.isPending}
              onPress={() => {
                setCode('');
                setup.mutate();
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
            busy={turnOff.isPending}
            disabled={!hasCode}
            onPress={() => turnOff.mutate()}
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
          <Button
            label={t('security.makeCodes')}
            busy={renew.isPending}
            disabled={!hasCode}
            onPress={() => renew.mutate()}
          />
        }
      >
        {codeField}
      </Sheet>
      <RecoveryCodes
        codes={(turnOn.data ?? renew.data)?.recoveryCodes}
        onSaved={() => {
          turnOn.reset();
          renew.reset();
        }}
      />
    </Section>
  );
}

/** What the authenticator app has to learn, as a picture and as text. */
function Secret({ secret, qrCodeDataUrl }: { secret: string; qrCodeDataUrl: string }) {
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
