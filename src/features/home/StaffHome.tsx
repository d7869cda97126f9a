/*
 * Builds the staff home from the user's permissions and several independent reads: waiting work,
 * the teaching week and unread messages. The permissions decide which action cards appear and
 * whether the week is fetched at all. The work is sorted once and then feeds both the total in the
 * header and the short list below, while the week is cut down to the school's current day for the
 * lesson count and TeachingToday. Further down, YourPlaces fills up with menu pages that aren't
 * linked already.
 */
import { useQuery, type UseQueryResult } from '@tanstack/react-query';
import { router } from 'expo-router';
import { View } from 'react-native';
import { errorText } from '@/client/errorText';
import { NotificationBell } from '@/features/notifications/NotificationBell';
import { useI18n } from '@/i18n/app';
import { humaniseRole, useCan } from '@/shell/access';
import { featureOf, routeFor } from '@/shell/menu';
import { useSignedIn } from '@/shell/session';
import { useUnreadMessages } from '@/shell/unreadMessages';
import { useMenu } from '@/shell/useMenu';
import { useReadAgain } from '@/shell/useReadAgain';
import { useSchoolClock } from '@/shell/useSchoolClock';
import { greeting } from '@/ui/dates';
import { Hero, HeroStat } from '@/ui/Hero';
import { useNow } from '@/ui/now';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Skeleton } from '@/ui/Skeleton';
import { Tile, TileGrid } from '@/ui/Tile';
import { space } from '@/ui/tokens';
import { ActionCard } from './ActionCard';
import { AtRisk } from './AtRisk';
import { lessonsOn, readMyWeek } from './teachingWeek';
import { TeachingToday } from './TeachingToday';
import { byUrgency, useWorkList } from './workList';
import { WorkRows } from './WorkRows';

/**
 * The query and the re-reading must use the same key, or the week would not be the one that is
 * read again.
 */
const MY_WEEK = ['timetable', 'my-week'];
/**
 * Limits the rows on this page, not the total above them; with a fifth item the section also
 * offers a link to the inbox.
 */
const SHOWN_WORK = 4;

/** A figure once it has been read; none where that failed. */
const figureOf = ({ isPending, data }: Pick<UseQueryResult, 'isPending' | 'data'>, figure?: number) =>
  isPending ? '…' : data === undefined ? undefined : figure;

/** The working day of a member of staff on one page. */
export function StaffHome() {
  const { t } = useI18n();
  const can = useCan();
  const now = useNow();
  const clock = useSchoolClock();
  const { user, school } = useSignedIn().snapshot;
  const takesRegisters = can('attendance:create');
  const entersMarks = can('gradebook:update');
  // Both permissions are needed. A disabled query stays pending in TanStack Query, so the lesson
  // figure and TeachingToday are drawn under this same flag; without it they would show their
  // loading state for good.
  const teaches = entersMarks && can('timetable:view');

  const work = useWorkList();
  const week = useQuery({ queryKey: MY_WEEK, queryFn: readMyWeek, enabled: teaches });
  useReadAgain(MY_WEEK);
  const messages = useUnreadMessages();

  // Falls back to an empty list until the work has been read. The section below therefore checks
  // the query's own state first and doesn't take the empty list to mean that all is clear.
  const items = byUrgency(work.data?.items ?? []);
  // Adds up the counts, not the rows: items with counts of 3 and 2 make 5. Items beyond the four
  // shown are included. Before the first read the sum is 0, but figureOf puts "…" in its place,
  // and passes no figure when reading failed without data.
  const waiting = items.reduce((sum, { count }) => sum + count, 0);
  // The day comes from the school clock and not from the device's date. A week that is missing or
  // still loading gives an empty list.
  const lessons = lessonsOn(week.data, clock.isoDay);
  // Several roles are joined with dots. In the header's subtitle an empty part is filtered out, so
  // no dash is left over when there is no school.
  const roles = user.roles.map(humaniseRole).join(' · ');

  return (
    <Screen
      shows={[work, week]}
      header={
        <Hero
          eyebrow={greeting(t, now)}
          title={user.displayName}
          subtitle={[roles, school?.name].filter(Boolean).join(' — ')}
          right={<NotificationBell />}
        >
          <View style={{ flexDirection: 'row', gap: 8 }}>
            <HeroStat
              label={t('staff.waiting')}
              value={figureOf(work, waiting)}
              onPress={() => router.push('/inbox')}
            />
            {teaches && <HeroStat label={t('staff.lessons')} value={figureOf(week, lessons.length)} />}
            <HeroStat
              label={t('tabs.messages')}
              value={figureOf(messages, messages.data?.count)}
              onPress={() => router.push('/messages')}
            />
          </View>
        </Hero>
      }
    >
      {(takesRegisters || entersMarks) && (
        <View style={{ flexDirection: 'row', gap: space.md }}>
          {takesRegisters && (
            <ActionCard
              icon="attendance"
              hue="green"
              title={t('register.take')}
              detail={t('register.takeDetail')}
              onPress={() => router.push('/attendance')}
            />
          )}
          {entersMarks && (
            <ActionCard
              icon="chart"
              hue="violet"
              title={t('marks.enter')}
              detail={t('marks.enterDetail')}
              onPress={() => router.push('/gradebook')}
            />
          )}
        </View>
      )}
      {teaches && <TeachingToday week={week} lessons={lessons} clock={clock} />}
      <AtRisk />
      <Section
        title={t('staff.needsYou')}
        action={
          items.length > SHOWN_WORK
            ? { label: t('common.seeAll'), onPress: () => router.push('/inbox') }
            : undefined
        }
      >
        {work.isPending ? (
          <View style={{ padding: space.lg, gap: space.md }}>
            <Skeleton width="70%" />
            <Skeleton width="50%" />
          </View>
        ) : (
          <>
            {work.isError && <Row title={errorText(work.error, t)} />}
            {work.data && <WorkRows items={items.slice(0, SHOWN_WORK)} />}
          </>
        )}
      </Section>
      <YourPlaces />
    </Screen>
  );
}

/** Pages that the home or the tabs lead to already. */
const AT_HAND = ['/', '/messages', '/notifications', '/settings', '/attendance', '/gradebook'];

/**
 * Shortcuts to pages from the user's own menu, with a link to the full list.
 */
function YourPlaces() {
  const { t } = useI18n();
  // Flattens the menu's groups in their order and drops the pages at hand before taking six, so
  // those don't use up places. The comparison is exact: "/attendance" is left out, while a longer
  // path that starts with it would stay.
  const places = useMenu()
    .flatMap(({ items }) => items)
    .filter(({ href }) => !AT_HAND.includes(href))
    .slice(0, 6);
  // Avoids a heading above an empty grid when the menu holds nothing further.
  if (!places.length) return null;
  return (
    <Section
      plain
      title={t('staff.yourPlaces')}
      action={{ label: t('common.seeAll'), onPress: () => router.push('/explore') }}
    >
      <TileGrid>
        {places.map(({ href, label }) => (
          <Tile key={href} {...featureOf(href)} label={label} onPress={() => router.push(routeFor(href))} />
        ))}
      </TileGrid>
    </Section>
  );
}
