/*
 * Draws the signed-in person's profile page: who they are, whatever children an area passes in,
 * their own pages, the language, the school mailbox and signing out. The parts take no props from
 * one another; each reads the session, menu, translations or mailbox through hooks. Most rows push
 * a route, while picking a language and signing out act on shared state. The person and school
 * come from the session's snapshot, so these parts need somebody signed in.
 */
import Constants from 'expo-constants';
import { router } from 'expo-router';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { ask } from '@/device/question';
import { LOCALE_NAMES, LOCALES, useI18n } from '@/i18n/app';
import { humaniseRole } from '@/shell/access';
import { useMyMailbox } from '@/shell/account/mailbox';
import { featureOf, routeFor } from '@/shell/menu';
import { useSession, useSignedIn } from '@/shell/session';
import { useMenu } from '@/shell/useMenu';
import { Avatar } from '@/ui/Avatar';
import { Pill } from '@/ui/Pill';
import { FadeIn } from '@/ui/Rise';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Spinner } from '@/ui/Spinner';
import { Text } from '@/ui/Text';
import { gutter, space, usePalette } from '@/ui/tokens';
import { useOpenLink } from '@/ui/useOpenLink';

/** The signed-in person's own page. What the areas have for them stands first. */
export function MeScreen({ children }: { children?: ReactNode }) {
  const { t } = useI18n();
  const palette = usePalette();
  const { signOut, isLeaving } = useSession();

  // Nothing happens to the session until the question is answered with yes. While signing out
  // runs, isLeaving puts a spinner in the row that was tapped.
  const confirmSignOut = async () => {
    const sure = await ask({
      title: t('me.signOut'),
      message: t('me.signOutConfirm'),
      yes: t('me.signOut'),
      no: t('common.cancel'),
      destructive: true,
    });
    if (sure) await signOut();
  };
  return (
    <Screen header={<Who />}>
      {children}
      <OwnPages />
      <Language />
      <Mailbox />
      <Section>
        <Row
          icon="shield"
          hue="blue"
          title={t('welcome.policyTitle')}
          onPress={() => router.push('/privacy')}
        />
        <Row
          icon="exit"
          hue="rose"
          title={t('me.signOut')}
          destructive
          accessory={isLeaving && <Spinner color={palette.critical} />}
          onPress={confirmSignOut}
        />
      </Section>
      <Text variant="footnote" tone="tertiary" style={{ textAlign: 'center' }}>
        Vorl Rured · {t('me.version', { version: Constants.expoConfig?.version ?? '—' })}
      </Text>
    </Screen>
  );
}

/**
 * Serves as the Screen's header and adds the top inset itself, to keep the avatar clear of the
 * status bar. E-mail and school are left out when the person has none.
 */
function Who() {
  const { user, school } = useSignedIn().snapshot;
  const { top } = useSafeAreaInsets();
  const centred = { textAlign: 'center' } as const;
  return (
    <FadeIn
      style={{
        alignItems: 'center',
        gap: 2,
        paddingTop: top + space.xxl,
        paddingHorizontal: gutter,
        paddingBottom: space.sm,
      }}
    >
      <Avatar name={user.displayName} uri={user.avatarUrl} size={84} />
      <Text variant="title2" accessibilityRole="header" style={[centred, { marginTop: space.sm }]}>
        {user.displayName}
      </Text>
      {user.email && (
        <Text variant="subhead" tone="secondary" style={centred}>
          {user.email}
        </Text>
      )}
      <View
        style={{
          flexDirection: 'row',
          flexWrap: 'wrap',
          justifyContent: 'center',
          gap: 6,
          marginVertical: space.sm,
        }}
      >
        {user.roles.map(role => (
          <Pill key={role} label={humaniseRole(role)} />
        ))}
      </View>
      {school && (
        <Text variant="footnote" tone="secondary" style={centred}>
          {school.name}
        </Text>
      )}
    </FadeIn>
  );
}

/**
 * These are menu hrefs and must match them exactly. A path listed here but absent from the
 * person's menu gives no row, so the list grants nobody a page.
 */
const PERSONAL = ['/staff/my-leave', '/staff/my-payslips', '/requests', '/handover'];

function OwnPages() {
  const { t } = useI18n();
  // Sections are flattened first because the personal pages may stand in different ones. The rows
  // follow the menu's order, not that of PERSONAL.
  const personal = useMenu()
    .flatMap(({ items }) => items)
    .filter(({ href }) => PERSONAL.includes(href));
  return (
    <Section>
      <Row
        icon="settings"
        hue="slate"
        title={t('settings.title')}
        detail={t('me.settingsDetail')}
        onPress={() => router.push('/settings')}
      />
      <Row
        icon="lock"
        hue="indigo"
        title={t('settings.security')}
        onPress={() => router.push('/settings/security')}
      />
      <Row
        icon="bell"
        hue="rose"
        title={t('notifications.title')}
        onPress={() => router.push('/notifications')}
      />
      {personal.map(({ href, label, labelKey }) => (
        <Row
          key={href}
          {...featureOf(href)}
          title={labelKey === 'nav.requests' ? t('me.requests') : label}
          onPress={() => router.push(routeFor(href))}
        />
      ))}
    </Section>
  );
}

/**
 * A tap applies the language at once, without a save step; the row that matches the current locale
 * is marked as selected.
 */
function Language() {
  const { t, locale, pick } = useI18n();
  return (
    <Section title={t('me.language')}>
      {LOCALES.map(language => (
        <Row
          key={language}
          title={LOCALE_NAMES[language]}
          selected={language === locale}
          onPress={() => pick(language)}
        />
      ))}
    </Section>
  );
}

/** The person's school e-mail; nothing for those without one. */
function Mailbox() {
  const { t } = useI18n();
  const openLink = useOpenLink();
  const { school } = useSignedIn().snapshot;
  // The hook has to run on every render, before any return, so the absence of a school is passed
  // in as false instead of skipping the call.
  const { data } = useMyMailbox(!!school);
  // Data is also missing while the answer is on its way or after it failed, so the section stays
  // away then too and shows neither a spinner nor an error.
  if (!data?.mailbox) return null;

  const { address, status, passwordSetAt } = data.mailbox;
  // Any other status counts as suspended in the footer, and that outranks the password: a
  // suspended mailbox without a password still gets 'me.mailboxSuspended'. An active one gets
  // 'me.mailboxNoPassword' until passwordSetAt is filled.
  const isActive = status === 'ACTIVE';
  // Holds the address to open, or a falsy value that hides the row. Both an active mailbox and a
  // known webmail address are needed.
  const webmail = isActive && data.connection?.webmailUrl;
  return (
    <Section
      title={t('me.schoolEmail')}
      footer={t(
        !isActive ? 'me.mailboxSuspended' : passwordSetAt ? 'me.mailboxFooter' : 'me.mailboxNoPassword',
      )}
    >
      <Row icon="mail" hue="sky" title={address} onPress={() => router.push('/settings/email')} />
      {webmail && (
        <Row
          icon="external"
          hue="blue"
          title={t('me.openWebmail')}
          onPress={() => openLink(webmail, t('me.openWebmail'))}
        />
      )}
    </Section>
  );
}
