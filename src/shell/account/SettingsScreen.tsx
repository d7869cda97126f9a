/*
 * Draws the settings page from the signed-in session: photo and name, account facts, the theme
 * switch and links to further pages. The person and school come from the session snapshot, so a
 * photo change shows up here after `refresh` has read the session again. The mailbox is a separate
 * query, and its row appears once that query has delivered one.
 */
import { router } from 'expo-router';
import { View } from 'react-native';
import { auth } from '@/client/endpoints/auth';
import { uploadTo } from '@/client/files';
import { LOCALE_INFO, type LocaleInfo } from '@/domain';
import { useI18n } from '@/i18n/app';
import { useSession, useSignedIn } from '@/shell/session';
import { Card } from '@/ui/Card';
import { Fact, FactGrid } from '@/ui/Fact';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { space, useTheme } from '@/ui/tokens';
import { humanise } from '@/ui/words';
import { useMyMailbox } from './mailbox';
import { PhotoField } from './PhotoField';

/**
 * Null and undefined become '' for the lookup, because an index has to be a string, while
 * `humanise` still gets the original value. A code without an entry in LOCALE_INFO yields
 * undefined and falls through to `humanise` as well.
 */
const languageName = (code?: string | null) =>
  (LOCALE_INFO as Record<string, LocaleInfo | undefined>)[code ?? '']?.nativeName ?? humanise(code);

/** The account as the school set it up, and what its owner may change. */
export function SettingsScreen() {
  const { t } = useI18n();
  // The photo itself is stored by the upload or removal, so a rejected `refresh` afterwards is
  // swallowed: the change stands, and the old picture stays on the page until the session is read
  // again.
  const { refresh } = useSession();
  // `school` can be absent, and then a fixed platform label stands in for its name. A user with a
  // `branchId` is described as belonging to one campus, a user without one as belonging to all
  // campuses.
  const { user, school } = useSignedIn().snapshot;
  const { theme, setTheme } = useTheme();
  // Without a school the query is disabled and asks the server nothing.
  const { data } = useMyMailbox(!!school);
  // Undefined while the query loads, is disabled or has failed without data, and null or undefined
  // when the person has no mailbox. The email row is hidden in these cases, so it never leads to a
  // page with nothing to show.
  const mailbox = data?.mailbox;

  return (
    <Screen title={t('settings.title')}>
      <Card style={{ alignItems: 'center', gap: 2 }}>
        <PhotoField
          name={user.displayName}
          photoUrl={user.avatarUrl}
          onUpload={photo => uploadTo('/auth/me/photo', photo)}
          onRemove={auth.removeMyPhoto}
          onChanged={() => refresh().catch(() => {})}
        />
        <Text variant="title3" style={{ textAlign: 'center', marginTop: space.md }}>
          {user.displayName}
        </Text>
        <Text variant="subhead" tone="secondary" style={{ textAlign: 'center' }}>
          {user.email || t('settings.noEmail')}
        </Text>
      </Card>
      <Section plain title={t('settings.account')} footer={t('settings.accountHint')}>
        <Card>
          <FactGrid>
            <Fact
              label={t('settings.roles')}
              value={
                <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 2 }}>
                  {user.roles.map(role => (
                    <Pill key={role} tone="accent" label={humanise(role)} />
                  ))}
                </View>
              }
            />
            <Fact label={t('me.school')} value={school?.name ?? 'Vorl Rured (platform)'} />
            <Fact label={t('me.language')} value={languageName(user.locale)} />
            <Fact
              label={t('settings.campus')}
              value={t(user.branchId ? 'settings.oneCampus' : 'settings.allCampuses')}
            />
          </FactGrid>
        </Card>
      </Section>
      <Section plain title={t('settings.appearance')} footer={t('settings.appearanceHint')}>
        <Segmented
          value={theme}
          onChange={setTheme}
          options={[
            { value: 'light', label: t('settings.light') },
            { value: 'dark', label: t('settings.dark') },
            { value: 'system', label: t('settings.automatic') },
          ]}
        />
      </Section>
      <Section>
        <Row
          icon="lock"
          hue="indigo"
          title={t('settings.security')}
          detail={t('settings.securityDetail')}
          onPress={() => router.push('/settings/security')}
        />
        <Row
          icon="bell"
          hue="rose"
          title={t('settings.notifications')}
          detail={t('settings.notificationsDetail')}
          onPress={() => router.push('/settings/notifications')}
        />
        {mailbox && (
          <Row
            icon="mail"
            hue="sky"
            title={t('settings.email')}
            detail={mailbox.address}
            onPress={() => router.push('/settings/email')}
          />
        )}
      </Section>
    </Screen>
  );
}
