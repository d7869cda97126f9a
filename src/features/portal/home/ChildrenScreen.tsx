/*
 * Gathers a family's children on one screen, with the balance, the notices and the applications.
 * The family is read first, and its list of children decides which dashboards are asked for, one
 * for each child. Those dashboards feed the cards, the notices and the link to the fees, so these
 * fill in as the answers arrive. Applications reads its own data and does not hold up the rest.
 */
import { useQueries, useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { View } from 'react-native';
import { path } from '@/client/adapter';
import { portal, type FamilyChildren } from '@/client/endpoints/portal';
import { dashboardQuery, type Dashboard } from '@/features/portal/dashboard';
import { feesPage } from '@/features/portal/pages';
import { titleIn } from '@/features/notices/notice';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { childrenQuery } from '@/shell/childrenQuery';
import { GoHome } from '@/shell/GoHome';
import { Banner } from '@/ui/Banner';
import { platformLocale } from '@/ui/calendar';
import { formatRelative } from '@/ui/dates';
import { isZero, money } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { FadeIn } from '@/ui/Rise';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Skeleton } from '@/ui/Skeleton';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { ChildCard } from './ChildCard';
import { noticesFor } from './hub';
import { useEnumLabel } from '../useEnumLabel';

/** All children of a family at a glance, with what the school tells them and what they owe. */
export function ChildrenScreen() {
  const title = useWebT('nav');
  const t = useWebT('portal');
  const family = useQuery(childrenQuery);
  // The results keep the order of the children, and the cards below rely on it to find their
  // dashboard by index. Until the family is known the list is empty and nothing is asked for. The
  // key is the one useDashboard builds, so a page opened for a child later finds the day in the
  // cache.
  const dashboards = useQueries({
    queries: (family.data?.children ?? []).map(({ id }) => dashboardQuery(id)),
  });

  // Must stay below the hooks: the role is known only after a later render, and leaving before a
  // hook would change how many of them run.
  if (family.data?.role === 'STUDENT') return <GoHome />;
  // For the fees, a dashboard that has not come gives Number(undefined), which is NaN and not
  // above 0, so that child is passed over in the search.
  return (
    <Screen title={title('myChildren')} shows={[family, ...dashboards]}>
      <Reading
        of={family}
        strict
        isEmpty={({ children }) => !children.length}
        empty={{ icon: 'people', title: t('hub.noChildren'), detail: t('hub.noChildrenBody') }}
        loading={
          <>
            <Skeleton height={210} radius={16} />
            <Skeleton height={210} radius={16} />
          </>
        }
      >
        {({ children, balance }) => (
          <>
            <View style={{ gap: space.md }}>
              <Text variant="subhead" tone="secondary">
                {t('family.homeLede')}
              </Text>
              <Owed
                balance={balance}
                of={dashboards.find(({ data }) => Number(data?.focus?.fees.outstanding) > 0)?.data}
              />
              {children.map((child, index) => (
                <FadeIn key={child.id} index={index}>
                  <ChildCard
                    child={child}
                    dashboard={dashboards[index]?.data}
                    loading={dashboards[index]?.isPending ?? false}
                  />
                </FadeIn>
              ))}
            </View>
            <Notices notices={noticesFor(dashboards.map(({ data }) => data?.focus))} />
            <Applications />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/** What the family owes, and the way to the fees of the first child with any to pay. */
function Owed({ balance, of }: Pick<FamilyChildren, 'balance'> & { of?: Dashboard }) {
  const t = useWebT('portal.hub');
  // The balance is that of the whole family and comes with the list of children, so the banner
  // need not wait for the dashboards.
  if (!balance || isZero(balance.outstanding)) return null;
  const { outstanding, overdueCount: count } = balance;
  const amount = money(outstanding);
  return (
    <Banner
      icon="money"
      tone={count > 0 ? 'caution' : 'accent'}
      title={count > 0 ? t('outstandingOverdue', { amount, count }) : t('outstanding', { amount })}
      action={{
        label: t('openFees'),
        // Until a child with fees to pay is found among the dashboards, the button leads to the
        // general page.
        onPress: () => router.push(of?.focus ? feesPage(of.focus.student.id) : '/fees'),
      }}
    />
  );
}

/**
 * Only these two priorities earn a pill. Another one finds no tone here, and its notice is shown
 * without.
 */
const ALERTS = { HIGH: 'caution', CRITICAL: 'critical' } as const;

function Notices({ notices }: { notices: ReturnType<typeof noticesFor> }) {
  const { locale } = useI18n();
  const t = useWebT('portal');
  const nameOf = useEnumLabel();
  // The section stays when there are no notices and says so in a row, so the way to the
  // announcements remains.
  return (
    <Section
      title={t('hub.fromSchool')}
      action={{ label: t('family.seeAll'), onPress: () => router.push('/announcements') }}
    >
      {notices.length === 0 && <Row icon="megaphone" hue="slate" title={t('hub.nothingNew')} />}
      {notices.map(({ id, priority, publishedAt, ...notice }) => {
        // The cast only satisfies the compiler. A priority that is not a key of ALERTS gives
        // undefined at run time, which is why tone is tested below.
        const tone = ALERTS[priority as keyof typeof ALERTS];
        return (
          <Row
            key={id}
            sentences
            icon="megaphone"
            hue={priority === 'CRITICAL' ? 'rose' : 'orange'}
            title={titleIn(locale, notice)}
            detail={publishedAt ? formatRelative(publishedAt, platformLocale(locale)) : undefined}
            note={tone && <Pill tone={tone} label={nameOf(priority)} />}
            onPress={() => router.push(path('/announcements', id))}
          />
        );
      })}
    </Section>
  );
}

interface OpenApplication {
  id: string;
  studentName: string;
  /** None before it is sent in. */
  applicationNumber: string | null;
  gradeLevel: { name: string };
  cycle: { name: string };
  status: string;
}

/** The places at the school that the family has asked for. */
function Applications() {
  const t = useWebT('portal.hub');
  const nameOf = useEnumLabel();
  const { data } = useQuery({
    queryKey: ['portal', 'applications'],
    queryFn: () => portal.applications<{ items: OpenApplication[] }>(),
  });
  // Covers three cases at once: still loading, failed, and an empty list. In each of them the
  // section is left out.
  if (!data?.items.length) return null;
  return (
    <Section title={t('applications')} footer={t('applicationsBody')}>
      {data.items.map(({ id, studentName, applicationNumber, gradeLevel, cycle, status }) => (
        <Row
          key={id}
          icon="docs"
          hue="teal"
          title={studentName}
          detail={[applicationNumber ?? t('notSentIn'), gradeLevel.name, cycle.name].join(' · ')}
          note={<Pill tone="accent" label={nameOf(status)} />}
        />
      ))}
    </Section>
  );
}
