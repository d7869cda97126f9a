/*
 * Loads the dashboard of one child and lays it out as a hero with three figures above the child's
 * day. The child comes from the route or from a pick in the switcher, and the id goes to the
 * dashboard query, whose answer feeds both the header and the body. A pick changes that id, so
 * another dashboard is read. The body passes the focus and the family's balance on to FocusView,
 * or shows NoChildren when the answer has no focus.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { NotificationBell } from '@/features/notifications/NotificationBell';
import { useI18n } from '@/i18n/app';
import { useSignedIn } from '@/shell/session';
import { greeting } from '@/ui/dates';
import { Hero, HeroStat } from '@/ui/Hero';
import { isZero, money } from '@/ui/money';
import { firstName } from '@/ui/names';
import { useNow } from '@/ui/now';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Skeleton } from '@/ui/Skeleton';
import { dotted, listed } from '@/ui/words';
import { classLabel } from '../child';
import { ChildSwitcher } from '../ChildSwitcher';
import { useDashboard, type Dashboard, type Focus } from '../dashboard';
import { FocusView } from './FocusView';
import { attendanceRate } from './hub';
import { NoChildren } from '../ForChild';
import { childPage, feesPage } from '../pages';
import { percentOf } from '../results/results';

/** A child's day at a glance: the first tab of families and students, or the page of the child it is given. */
export function FamilyHome({ studentId }: { studentId?: string }) {
  const { t } = useI18n();
  const { snapshot, experience } = useSignedIn();
  // With the family, so that the way to the other children stays while a child's day loads or fails to.
  const [picked, setPicked] = useState<{ id: string; family: Dashboard['children'] } | null>(null);
  // The child of the route wins over a picked one. With neither, the query gets undefined and the
  // answer itself tells which child is in focus.
  const dashboard = useDashboard(studentId ?? picked?.id);
  const now = useNow();
  const { data } = dashboard;
  const focus = data?.focus;

  // A tutor may have children at the school, too.
  const isParent = experience !== 'student';
  // Without a child in the route this is the home tab, which has the greeting and the switcher but
  // no way back.
  const isToday = !studentId;
  const family = data?.children ?? picked?.family ?? [];
  // While there is no data, the child is found in the family saved with the pick, so the title can
  // already carry the new name.
  const child = focus?.student ?? family.find(({ id }) => id === picked?.id);
  const school = snapshot.school?.name ?? '';
  // The school joins the subtitle for a parent only once a child is known, because until then the
  // school is already the title.
  const subtitle = dotted(classLabel(focus?.enrollment), isParent && child && school);

  return (
    <Screen
      shows={[dashboard]}
      header={
        <Hero
          back={
            isToday
              ? undefined
              : {
                  label: t('signIn.back'),
                  // Nothing lies under a page that was opened by its address.
                  onPress: () => (router.canGoBack() ? router.back() : router.replace('/')),
                }
          }
          eyebrow={isToday ? listed([greeting(t, now), firstName(snapshot.user.displayName)]) : undefined}
          title={!child ? school : isParent ? child.fullName : t('home.yourDay')}
          subtitle={subtitle || undefined}
          right={<NotificationBell />}
        >
          {isParent && isToday && family.length > 1 && (
            <ChildSwitcher
              family={family}
              selected={child?.id ?? null}
              onSelect={id => setPicked({ id, family })}
            />
          )}
          {focus ? <Figures focus={focus} /> : dashboard.isPending && <PendingFigures />}
        </Hero>
      }
    >
      <Reading
        of={dashboard}
        tellsFailure
        loading={
          <>
            <Skeleton height={110} radius={20} />
            <Skeleton height={180} radius={20} />
          </>
        }
      >
        {day => (day.focus ? <FocusView focus={day.focus} balance={day.balance} /> : <NoChildren />)}
      </Reading>
    </Screen>
  );
}

const ROW = { flexDirection: 'row', gap: 8 } as const;

function Figures({ focus }: { focus: Focus }) {
  const { t } = useI18n();
  const { student, work, fees } = focus;
  // A missing sum counts as zero and so shows the tick, just as a paid one does.
  const outstanding = fees.outstanding ?? '0';
  return (
    <View style={ROW}>
      <HeroStat
        label={t('home.attendance')}
        value={percentOf(attendanceRate(focus))}
        onPress={() => router.push(childPage(student.id, 'attendance'))}
      />
      <HeroStat
        label={t('home.homework')}
        value={work.dueSoon}
        onPress={() => router.push(childPage(student.id, 'work'))}
      />
      <HeroStat
        label={t('home.fees')}
        value={isZero(outstanding) ? '✓' : money(outstanding)}
        onPress={() => router.push(feesPage(student.id))}
      />
    </View>
  );
}

/**
 * Three placeholders in the same row as the three figures, so that the header keeps its
 * arrangement when the numbers arrive.
 */
const PendingFigures = () => (
  <View style={ROW}>
    {[1, 2, 3].map(place => (
      <Skeleton key={place} height={62} radius={16} style={{ flex: 1 }} />
    ))}
  </View>
);
