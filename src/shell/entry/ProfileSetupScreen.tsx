/*
 * Collects a photo, a phone number and an emergency contact in three steps and sends the contact
 * data in one call. A status query says what is already known and whether the phone is required;
 * its values are copied into local state once, and from then on progress, missing labels and the
 * save button are derived from that state. The photo takes its own path: it is uploaded at once,
 * and the session and the status are then read again. Saving ends by refreshing the session, which
 * is where the rest of the app learns of it.
 */
import { useQuery } from '@tanstack/react-query';
import { useState, type ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { auth } from '@/client/endpoints/auth';
import { errorText } from '@/client/errorText';
import { uploadTo } from '@/client/files';
import { Animated, FadeInDown, ReduceMotion } from '@/device/motion';
import { useI18n } from '@/i18n/app';
import { PhotoField } from '@/shell/account/PhotoField';
import { useSession, useSignedIn } from '@/shell/session';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { FormProblem } from '@/ui/FormProblem';
import { Icon } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Screen } from '@/ui/Screen';
import { SkeletonList } from '@/ui/Skeleton';
import { StillMissing } from '@/ui/StillMissing';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';

interface ProfileSetupStatus {
  /**
   * Keyed by the fields of EMPTY, so a field added there is allowed here too. A value may be
   * missing or null, and both mean that nothing is known.
   */
  values: Partial<Record<keyof typeof EMPTY, string | null>>;
  hasPhoto: boolean;
  phoneRequired: boolean;
  /** Where the values come from: "hr" for the staff record, anything else for a guardian's details. */
  suggestedFrom?: string | null;
}

/**
 * The list of fields as well as their blank state: the prefill walks over these keys. A new key is
 * prefilled by that alone, but still needs its own input and a place in the call that saves.
 */
const EMPTY = {
  phone: '',
  emergencyContactName: '',
  emergencyContactPhone: '',
  emergencyContactRelation: '',
};

/**
 * Counts characters after trimming and does not look at what they are: "0911234567" has 10 and
 * "911234567" has 9, so both pass, while "09112345" has 8 and does not.
 */
const SHORTEST_PHONE = 9;
/**
 * Applies to the contact's name and relation, so a single letter is still reported as missing.
 */
const SHORTEST_WORD = 2;

/**
 * Staggers the cards by 80 ms each: the first starts at once, the second after 80 ms and the third
 * after 160 ms. The page head uses the default and starts together with the first card.
 */
const arrival = (index = 0) =>
  FadeInDown.springify()
    .damping(18)
    .delay(index * 80)
    .reduceMotion(ReduceMotion.System);

/** What the school asks every new person for, once, before the app opens. */
export function ProfileSetupScreen() {
  const { t } = useI18n();
  const { refresh, signOut, isLeaving } = useSession();
  const { user } = useSignedIn().snapshot;
  const { top, bottom } = useSafeAreaInsets();
  // Its data also outlives a failed refetch. The error banner is therefore shown only when there
  // is no data, and a form already on screen stays there.
  const status = useQuery({
    queryKey: ['auth', 'profile-setup'],
    queryFn: () => auth.profileSetup<ProfileSetupStatus>(),
  });
  const { data } = status;

  // What the school knows fills the form once; after that it belongs to the person.
  const [typed, setTyped] = useState<typeof EMPTY | null>(null);
  // Setting state during render makes React render again before it goes on to the children, so the
  // form does not flash up empty. The `!typed` test stops this from looping, and it also protects
  // what the person has typed when the status is fetched again after a photo change.
  if (data && !typed) {
    // Missing and null values become '', so the inputs receive strings throughout. With only a
    // phone known, the result is that phone and three empty fields.
    const known = Object.entries(EMPTY).map(([field]) => [
      field,
      data.values[field as keyof typeof EMPTY] ?? '',
    ]);
    setTyped(Object.fromEntries(known));
  }
  // Stands in until the data arrives, so the checks below can run on the first render as well.
  const form = typed ?? EMPTY;
  // Builds the change handler for one field. It works from the current state and not from the
  // rendered one, so two changes in quick succession do not undo each other.
  const set = (field: keyof typeof EMPTY) => (text: string) =>
    setTyped(current => ({ ...(current ?? EMPTY), [field]: text }));
  const has = (field: keyof typeof EMPTY, shortest: number) => form[field].trim().length >= shortest;

  // Counts towards the progress but is not part of `missing`, so the form can be saved without a
  // photo.
  const hasPhoto = !!data?.hasPhoto;
  // A phone that is not required counts as done even when left empty. The same holds before the
  // status has loaded, so the progress then starts at 1 of 3.
  const hasPhone = data?.phoneRequired !== true || has('phone', SHORTEST_PHONE);
  // Each check gives either false or the label of the field, and the filter keeps the labels. A
  // name of "A", a valid phone and no relation leave the labels for name and relation.
  const missingOfContact = [
    !has('emergencyContactName', SHORTEST_WORD) && t('profileSetup.contactName'),
    !has('emergencyContactPhone', SHORTEST_PHONE) && t('profileSetup.contactPhone'),
    !has('emergencyContactRelation', SHORTEST_WORD) && t('profileSetup.contactRelation'),
  ].filter(label => label !== false);
  const hasContact = !missingOfContact.length;
  // Puts the phone first, in the order of the form. This one list both tells the person what is
  // left and disables the save button until it is empty.
  const missing = hasPhone ? missingOfContact : [t('profileSetup.phoneLabel'), ...missingOfContact];
  // Between 0 and 3. The three bars and the progress bar's maximum in `Head` are written for
  // exactly these three flags, so another step has to be added there too.
  const done = [hasPhoto, hasPhone, hasContact].filter(Boolean).length;

  // The required contact fields are sent trimmed. A blank phone goes as undefined, which can
  // happen only where the phone is not required.
  const save = useChange(async () => {
    await auth.completeProfileSetup({
      phone: form.phone.trim() || undefined,
      emergencyContactName: form.emergencyContactName.trim(),
      emergencyContactPhone: form.emergencyContactPhone.trim(),
      emergencyContactRelation: form.emergencyContactRelation.trim(),
    });
    // Awaited as part of the save, so a failure here is reported as a failure of the save, even
    // though the details have already been accepted. It comes second because the session has to be
    // read after the server has the new details.
    await refresh();
  });

  return (
    <Screen
      contentStyle={{ paddingTop: top + space.xl, paddingBottom: bottom + space.xl }}
      footer={
        data && (
          <Footer>
            <StillMissing fields={missing} />
            <Button
              label={t('profileSetup.save')}
              busy={save.busy}
              disabled={missing.length > 0}
              onPress={save.run}
            />
            <Press disabled={isLeaving} onPress={signOut} style={styles.signOut}>
              {isLeaving ? (
                <ActivityIndicator aria-label={t('profileSetup.signOut')} />
              ) : (
                <Text variant="footnote" tone="secondary">
                  {t('profileSetup.signOut')}
                </Text>
              )}
            </Press>
          </Footer>
        )
      }
    >
      <Head done={done} />
      {status.isPending && <SkeletonList rows={3} />}
      {status.isError && !data && (
        <Banner
          tone="critical"
          title={errorText(status.error, t)}
          action={{ label: t('common.retry'), onPress: () => void status.refetch() }}
        />
      )}
      {data && (
        <Fields closed={save.busy} style={{ gap: 32 }}>
          <Step index={0} title={t('profileSetup.photoTitle')} done={hasPhoto}>
            <PhotoField
              name={user.displayName}
              photoUrl={user.avatarUrl}
              onUpload={photo => uploadTo('/auth/me/photo', photo)}
              onRemove={auth.removeMyPhoto}
              onChanged={() => {
                // Both reads are needed: the session holds the picture's address, and the status
                // says whether a photo counts as present. A failed session read is swallowed,
                // since the photo itself has already been changed.
                refresh().catch(() => {});
                // By default `refetch` reports a failure through the query's state and does not
                // reject, so it needs no catch.
                void status.refetch();
              }}
            />
            <Text variant="footnote" tone="secondary" style={styles.centred}>
              {t(hasPhoto && !user.avatarUrl ? 'profileSetup.photoSchool' : 'profileSetup.photoHint')}
            </Text>
          </Step>
          <Step index={1} title={t('profileSetup.phoneTitle')} done={hasPhone}>
            <Field
              label={t('profileSetup.phoneLabel')}
              required={data.phoneRequired === true}
              hint={t('profileSetup.phoneHint')}
              placeholder="09…"
              value={form.phone}
              onChangeText={set('phone')}
              keyboardType="phone-pad"
              autoComplete="tel"
            />
          </Step>
          <Step index={2} title={t('profileSetup.emergencyTitle')} done={hasContact}>
            <Text variant="footnote" tone="secondary">
              {t('profileSetup.emergencyHint')}
            </Text>
            {data.suggestedFrom && (
              <Banner
                icon="info"
                title={t(data.suggestedFrom === 'hr' ? 'profileSetup.fromHr' : 'profileSetup.fromGuardian')}
              />
            )}
            <Field
              label={t('profileSetup.contactName')}
              required
              value={form.emergencyContactName}
              onChangeText={set('emergencyContactName')}
              autoCapitalize="words"
            />
            <Field
              label={t('profileSetup.contactPhone')}
              required
              placeholder="09…"
              value={form.emergencyContactPhone}
              onChangeText={set('emergencyContactPhone')}
              keyboardType="phone-pad"
            />
            <Field
              label={t('profileSetup.contactRelation')}
              required
              placeholder={t('profileSetup.contactRelationPlaceholder')}
              value={form.emergencyContactRelation}
              onChangeText={set('emergencyContactRelation')}
              autoCapitalize="sentences"
            />
          </Step>
          <FormProblem error={save.error} />
        </Fields>
      )}
    </Screen>
  );
}

/**
 * The bars show how many steps are done, not which: with the photo missing and the other two
 * complete, `done` is 2 and the first two bars are filled. Screen readers get the same number
 * through the progressbar role.
 */
function Head({ done }: { done: number }) {
  const { t } = useI18n();
  const palette = usePalette();
  return (
    <Animated.View entering={arrival()} style={styles.head}>
      <View style={[styles.badge, { backgroundColor: palette.accent }]}>
        <Icon name="person" size={26} color={palette.onAccent} />
      </View>
      <Text variant="largeTitle" accessibilityRole="header" style={styles.centred}>
        {t('profileSetup.title')}
      </Text>
      <Text tone="secondary" style={styles.centred}>
        {t('profileSetup.lead')}
      </Text>
      <View
        accessible
        role="progressbar"
        aria-label={t('profileSetup.title')}
        aria-valuemin={0}
        aria-valuemax={3}
        aria-valuenow={done}
        style={styles.bars}
      >
        {[0, 1, 2].map(place => (
          <View
            key={place}
            style={[styles.bar, { backgroundColor: place < done ? palette.accent : palette.separator }]}
          />
        ))}
      </View>
      <Text variant="footnote" tone="tertiary">
        {t('profileSetup.progress', { done })}
      </Text>
    </Animated.View>
  );
}

interface StepProps {
  /**
   * Affects only the delay of the entrance animation; the order on the page is that of the markup.
   */
  index: number;
  title: string;
  done: boolean;
  children: ReactNode;
}

function Step({ index, title, done, children }: StepProps) {
  const palette = usePalette();
  // Colours the ring in both states. The fill and the check mark are added once the step is done,
  // so an open step shows an empty ring.
  const tick = done ? palette.positive : palette.separator;
  return (
    <Animated.View entering={arrival(index)}>
      <Card gap="lg">
        <View style={styles.stepHead}>
          <View style={[styles.tick, { borderColor: tick }, done && { backgroundColor: tick }]}>
            {done && <Icon name="check" size={13} color="#FFFFFF" />}
          </View>
          <Text variant="headline" style={{ flex: 1 }}>
            {title}
          </Text>
        </View>
        {children}
      </Card>
    </Animated.View>
  );
}

/**
 * Adds the bottom inset to its own padding, so the sign-out link stays clear of the system's
 * gesture area.
 */
function Footer({ children }: { children: ReactNode }) {
  const palette = usePalette();
  const { bottom } = useSafeAreaInsets();
  return (
    <View
      style={{
        gap: space.xs,
        padding: space.lg,
        paddingBottom: bottom + space.sm,
        borderTopWidth: StyleSheet.hairlineWidth,
        borderTopColor: palette.separator,
        backgroundColor: palette.canvas,
      }}
    >
      {children}
    </View>
  );
}

/**
 * The tick's radius of 11 is half its side of 22, which makes it a circle; the two have to change
 * together. The sign-out link is small text, so its minimum height of 44 gives it a comfortable
 * touch area.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: space.sm },
  badge: {
    width: 56,
    height: 56,
    borderRadius: 16,
    borderCurve: 'continuous',
    alignItems: 'center',
    justifyContent: 'center',
  },
  centred: { textAlign: 'center' },
  bars: { flexDirection: 'row', gap: 6, marginTop: space.sm },
  bar: { width: 52, height: 4, borderRadius: radius.pill },
  stepHead: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  tick: {
    width: 22,
    height: 22,
    borderRadius: 11,
    borderWidth: 1.5,
    alignItems: 'center',
    justifyContent: 'center',
  },
  signOut: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
});
