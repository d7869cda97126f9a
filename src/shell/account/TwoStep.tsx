/*
 * Runs the life of two-step sign-in as a small state machine on one card: a cached status query
 * and a locally held secret decide whether it offers set-up, asks for the first code, or offers
 * renewal and turning off. The three changes that need a code go through `useCodeChange`, which
 * writes the new status into the query cache before it tells its caller. Recovery codes then
 * travel from the answer to a sheet that shows them once. If turning on succeeds without any codes
 * to show, the renewal sheet opens instead.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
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
import { useChange, type ChangeOptions } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';

/**
 * The warning appears at this number and below: 3 codes left show no banner, while 2, 1 and 0 do.
 */
const FEWEST_CODES = 2;
/**
 * Compared with the trimmed text, so "12345 " counts as 5 and keeps the button disabled, while
 * "123456" enables it.
 */
const FEWEST_DIGITS = 6;

/**
 * Shared by the query that reads the status and by `useCodeChange`, which writes to the same key.
 * If the two keys drifted apart, the card would not notice a finished change until the server was
 * asked again.
 */
const STATUS = { queryKey: ['mfa', 'status'], queryFn: mfa.status };

/**
 * Held in component state and not in the query cache, so leaving the page or cancelling forgets
 * it, and set-up starts again with a new call.
 */
type Secret = { secret: string; qrCodeDataUrl: string };

/** Turns the two-step sign-in on and off, and makes new recovery codes. */
export function TwoStep() {
  const { t } = useI18n();
  const status = useQuery(STATUS);
  /** What the authenticator app has to learn, while the two-step sign-in is being set up. */
  const [secret, setSecret] = useState<Secret | null>(null);
  // These three sheets are rendered beside the card and not inside its branches. The card swaps
  // its content as soon as the cached status changes, and a sheet living in a branch would be
  // unmounted with it, taking the recovery codes along.
  const turningOff = useSheet();
  const renewing = useSheet();
  const newCodes = useSheet<readonly string[]>();

  // The answer goes straight into `secret`, which turns the card to the `TurnOn` form. The card
  // tests `enabled` before `secret`, so once the status says on, that form is gone even if a
  // secret is still held.
  const setUp = useChange(mfa.setup, { failed: t('security.couldNotStart'), onDone: setSecret });
  // Runs after two-step sign-in has been turned on. A list with codes goes to the sheet that shows
  // them; an empty one is what `TurnOn`'s `lookUp` supplies when it knows only that the change
  // took effect.
  const isOn = (recoveryCodes: readonly string[]) => {
    setSecret(null);
    if (recoveryCodes.length) newCodes.open(recoveryCodes);
    // They were lost with the answer, and nobody can look them up: new ones take their place.
    else renewing.open();
  };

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
            <Button variant="tinted" label={t('security.newCodes')} onPress={renewing.open} />
            <Button variant="destructive" label={t('security.turnOff')} onPress={turningOff.open} />
          </>
        ) : secret ? (
          <TurnOn secret={secret} onDone={isOn} onCancel={() => setSecret(null)} />
        ) : (
          <>
            <Text tone="secondary">{t('security.recommended')}</Text>
            <Button icon="lock" label={t('security.setUp')} busy={setUp.busy} onPress={setUp.run} />
          </>
        )}
      </Card>
      {turningOff.show((_, close) => (
        <TurnOffSheet onClose={close} />
      ))}
      {renewing.show((_, close) => (
        <RenewSheet onClose={close} onCodes={newCodes.open} />
      ))}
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

/** What the person's authenticator shows, and a change that the school makes for it. */
function useCodeChange<Answer>(
  call: (code: string) => Promise<Answer>,
  {
    codesIn,
    onDone,
    ...options
  }: Omit<ChangeOptions<void, Answer>, 'touches' | 'failed'> & {
    /** The recovery codes that count from now on; none where the two-step sign-in is off. */
    codesIn?: (answer: Answer) => readonly string[];
  },
) {
  // The type leaves out `touches` and `failed`, so callers cannot replace the ones set here.
  // `onDone` is taken out of the options for another reason: it has to run after the cache has
  // been written, not instead of it.
  const { t } = useI18n();
  const cache = useQueryClient();
  const [typed, setTyped] = useState('');
  // The field keeps the raw text so that typing is not disturbed; the length check and the call
  // both use this trimmed copy.
  const code = typed.trim();
  const { busy, run } = useChange(() => call(code), {
    // The owner's page asks for it before anything else.
    touches: [['mfa'], ['payment-automation']],
    failed: t('security.codeRefused'),
    ...options,
    // Whether `codesIn` was passed decides `enabled`, and its list gives the count. Confirming
    // with 10 codes writes on and 10, an answer rebuilt without codes writes on and 0, and turning
    // off, which passes no `codesIn`, writes off and 0.
    onDone: (answer, given) => {
      // Where the line dies before the status is read again, the page would offer the same step once more.
      cache.setQueryData(STATUS.queryKey, {
        enabled: !!codesIn,
        recoveryCodesRemaining: codesIn?.(answer).length ?? 0,
      });
      // Comes after the cache write, so the card already reflects the new status when the caller
      // closes or opens sheets.
      onDone?.(answer, given);
    },
  });
  // Handed back in two parts because the sheets place the button in their footer and the field in
  // their body, while `TurnOn` sets them one below the other. Both parts must come from the same
  // call of the hook, since they share the typed code.
  return {
    field: (
      <Field
        label={t('security.codeFromApp')}
        value={typed}
        onChangeText={setTyped}
        keyboardType="number-pad"
        autoComplete="one-time-code"
        maxLength={20}
        placeholder="000000"
      />
    ),
    button: { busy, disabled: code.length < FEWEST_DIGITS, onPress: run },
  };
}

type TurnOnProps = {
  secret: Secret;
  onDone: (recoveryCodes: readonly string[]) => void;
  onCancel: () => void;
};

function TurnOn({ secret, onDone, onCancel }: TurnOnProps) {
  const { t } = useI18n();
  // `lookUp` answers from the status alone: if it is enabled, the change did happen, but the codes
  // cannot be recovered that way, hence the empty list. If it is not, the result is false and
  // there is no answer to pass on.
  const { field, button } = useCodeChange(mfa.confirm, {
    lookUp: async () => (await mfa.status()).enabled && { recoveryCodes: [] },
    done: t('security.mfaOn'),
    // Needed for more than the count: without it the cache would record two-step sign-in as off
    // right after it was turned on.
    codesIn: ({ recoveryCodes }) => recoveryCodes,
    onDone: ({ recoveryCodes }) => onDone(recoveryCodes),
  });
  // The recovery codes that come with the answer are shown once, and on this page alone.
  useHeldPage(button.busy, { isBusy: true });
  return (
    <>
      <SecretToLearn {...secret} />
      {field}
      <Button label={t('security.turnOn')} {...button} />
      <Button variant="plain" label={t('common.cancel')} disabled={button.busy} onPress={onCancel} />
    </>
  );
}

function TurnOffSheet({ onClose }: { onClose: () => void }) {
  const { t } = useI18n();
  // Passing no `codesIn` is what makes the cached status say off. The `lookUp` is the mirror of
  // the one in `TurnOn`: here a status that is no longer enabled proves the change.
  const { field, button } = useCodeChange(mfa.disable, {
    lookUp: async () => !(await mfa.status()).enabled,
    done: t('security.mfaOff'),
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={t('security.turnOffTitle')}
      subtitle={t('security.turnOffHint')}
      footer={<Button variant="destructive" label={t('security.turnOff')} {...button} />}
    >
      {field}
    </Sheet>
  );
}

type RenewSheetProps = { onClose: () => void; onCodes: (codes: readonly string[]) => void };

function RenewSheet({ onClose, onCodes }: RenewSheetProps) {
  const { t } = useI18n();
  // Two-step sign-in stays on throughout; `codesIn` keeps the cached status enabled and sets the
  // remaining count to the size of the new list.
  const { field, button } = useCodeChange(mfa.regenerateRecoveryCodes, {
    done: [t('security.newCodes'), t('security.oldCodesDead')],
    codesIn: ({ recoveryCodes }) => recoveryCodes,
    // Asks this sheet to close first and then opens the one with the codes, so the two are not
    // left open on top of each other.
    onDone: ({ recoveryCodes }) => {
      onClose();
      onCodes(recoveryCodes);
    },
  });
  return (
    <Sheet
      onClose={onClose}
      stays={button.busy}
      title={t('security.newCodes')}
      subtitle={t('security.newCodesHint')}
      footer={<Button label={t('security.makeCodes')} {...button} />}
    >
      {field}
    </Sheet>
  );
}

/** What the authenticator app has to learn, as a picture and as text. */
function SecretToLearn({ secret, qrCodeDataUrl }: Secret) {
  // The text below the picture carries the same secret for people who cannot scan it, for instance
  // because the authenticator app is on this very phone.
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

/**
 * The ground behind the QR picture is a fixed white and not a palette colour, so the picture looks
 * the same in the light and the dark theme.
 */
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
