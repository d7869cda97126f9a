/*
 * Gives the service's operators their counts of schools, people and campuses, with ways into the
 * list of schools. One query feeds both the header and the body. The header is drawn before the
 * answer is there and fills its gaps with an ellipsis, while the body waits inside Reading.
 * Presses on the counts of schools lead through openSchools, which can narrow the list to one
 * status.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { platform } from '@/client/endpoints/platform';
import { NotificationBell } from '@/features/notifications/NotificationBell';
import { useSignedIn } from '@/shell/session';
import { Hero, HeroStat } from '@/ui/Hero';
import { formatNumber } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { humanise } from '@/ui/words';
import { schoolStatusTone } from './schools/schoolStatus';

interface PlatformCounts {
  schools: number;
  users: number;
  branches: number;
  pendingApprovals: number;
  /**
   * Number of schools under each status code. A status without schools may be absent, so the rows
   * are made from the keys that are there.
   */
  byStatus: Record<string, number>;
}

/**
 * Without a status the params are an empty object, so the list opens with no filter rather than
 * with a blank one.
 */
const openSchools = (status?: string) =>
  router.push({ pathname: '/platform/schools', params: status ? { status } : {} });
/**
 * Shared by "Awaiting" in the header and "Awaiting approval" in the body, so both open the same
 * narrowed list.
 */
const openApplications = () => openSchools('PENDING');

/** Where the service's operators start: how many schools there are, and who waits to become one. */
export function PlatformHome() {
  // Comes from the session and not from the query, so the title is there at once.
  const { displayName } = useSignedIn().snapshot.user;
  const overview = useQuery({
    queryKey: ['platform', 'overview'],
    queryFn: () => platform.overview<PlatformCounts>(),
  });
  // Undefined until the first answer arrives, which is why the header reads it with ?. throughout.
  const { data: counts } = overview;
  // Compares with undefined so that a true zero is shown as a number; a plain truth test would
  // turn it into the ellipsis.
  const shown = (count?: number) => (count === undefined ? '…' : formatNumber(count));

  return (
    <Screen
      shows={[overview]}
      header={
        <Hero eyebrow="Vorl Rured platform" title={displayName} right={<NotificationBell />}>
          <Text variant="subhead" tone="secondary">
            Every school on Vorl Rured. Anything you open inside a school is recorded against your account.
          </Text>
          <View style={styles.stats}>
            <HeroStat label="Schools" value={shown(counts?.schools)} onPress={() => openSchools()} />
            <HeroStat label="People" value={shown(counts?.users)} />
            <HeroStat label="Awaiting" value={shown(counts?.pendingApprovals)} onPress={openApplications} />
          </View>
        </Hero>
      }
    >
      <Reading of={overview} tellsFailure>
        {({ branches, pendingApprovals, byStatus }) => (
          <>
            <StatRow>
              <Stat icon="buildings" hue="blue" label="Campuses" value={formatNumber(branches)} />
              <Stat
                icon="hourglass"
                label="Awaiting approval"
                value={formatNumber(pendingApprovals)}
                {...(pendingApprovals
                  ? { tone: 'caution', detail: 'Applications to review' }
                  : { tone: 'positive', detail: 'Nothing waiting' })}
                onPress={openApplications}
              />
            </StatRow>
            <ByStatus counts={byStatus} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * Lists the statuses with their share of all schools; each row opens the schools that have that
 * status.
 */
function ByStatus({ counts }: { counts: PlatformCounts['byStatus'] }) {
  // The largest group comes first. Object.entries makes a new array, so sorting it leaves the
  // query's data as it was.
  const statuses = Object.entries(counts).sort(([, a], [, b]) => b - a);
  // The shares are taken from this sum and not from the schools count, so they fit the rows shown:
  // 12 active and 3 pending make 15, which gives 80% and 20%. Each share is rounded by itself, so
  // three equal groups read 33% and add up to 99. If the sum is zero the share is left out, as
  // dividing by it would give NaN.
  const sum = statuses.reduce((total, [, count]) => total + count, 0);
  return (
    <Section title="Schools by status" action={{ label: 'All schools', onPress: () => openSchools() }}>
      {statuses.map(([status, count]) => (
        <Row
          key={status}
          title={humanise(status)}
          detail={sum ? `${Math.round((count / sum) * 100)}% of schools` : undefined}
          value={formatNumber(count)}
          accessory={<Pill label={humanise(status)} tone={schoolStatusTone(status)} />}
          onPress={() => openSchools(status)}
        />
      ))}
      {!statuses.length && <Row title="No schools registered yet." />}
    </Section>
  );
}

const styles = StyleSheet.create({ stats: { flexDirection: 'row', gap: space.sm } });
