/*
 * Shows visits, page speed, errors and rankings for the service's own website, those of the
 * schools, or both. The two pickers set the scope and the period, which make up the query key, and
 * Figures lays out the summary that comes back. Errors is the one part that changes anything: a
 * press marks an error fixed or opens it again, and AREA ties that change to the query so that
 * fresh figures can be read. The rest only draws what it is given.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { siteHealth } from '@/client/endpoints/siteHealth';
import { Card } from '@/ui/Card';
import { formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatNumber } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { dotted } from '@/ui/words';
import { describeVital, type VitalReading } from './vitals';

/**
 * The key is null for visitors with nothing to name, such as those who came from no other site.
 * Ranking then shows its nameless text.
 */
type Ranked = { key: string | null; visitors: number }[];

interface SiteHealthSummary {
  /**
   * The scope that these figures are for. Figures picks its sections by this and not by the
   * picker, so they always fit the numbers on the screen.
   */
  scope: string;
  totals: { visitors: number; pageviews: number };
  funnel: { label: string; visitors: number }[];
  vitals: VitalReading[];
  /**
   * Holds fixed errors as well as open ones. The list shows them all, while the figure at the top
   * counts only the open: five errors with two fixed read 3.
   */
  errors: SiteError[];
  pages: Ranked;
  referrers: Ranked;
  sites: Ranked;
  countries: Ranked;
  devices: Ranked;
  /**
   * The name tells the rows apart and the label is what is read. With no goals the whole section
   * is left out.
   */
  goals: { name: string; label: string; count: number }[];
}

/**
 * The fingerprint is the error's identity: it keys the row and is what gets sent to resolve or
 * reopen it.
 */
interface SiteError {
  fingerprint: string;
  message: string;
  count: number;
  lastSeen: string;
  path: string;
  resolved: boolean;
  /** It happened again after it was marked fixed. */
  cameBack: boolean;
  /**
   * 'API' is shown as "Server", and any other value as "Browser".
   */
  source: string;
}

/**
 * The const assertion keeps the values as literal types, from which the scope state takes its
 * type. A new scope added here is allowed there, too.
 */
const SCOPES = [
  { value: 'platform', label: 'Our site' },
  { value: 'schools', label: 'Schools' },
  { value: 'all', label: 'Both' },
] as const;
/**
 * The days are texts because they serve as picker values; they become numbers only for the
 * request.
 */
const PERIODS = (['7', '30', '90'] as const).map(days => ({ value: days, label: `${days} days` }));

/**
 * Wording for the known device codes: MOBILE reads "Phone". A code that isn't here is shown as it
 * came, and a null key stays null, so Ranking puts its nameless text there.
 */
const DEVICES = new Map([
  ['MOBILE', 'Phone'],
  ['TABLET', 'Tablet'],
  ['DESKTOP', 'Computer'],
]);

/**
 * The start of the query key and also what a changed error touches. As a prefix it matches every
 * scope and period, so no view that was loaded earlier keeps the old state of an error.
 */
const AREA = ['platform', 'site-health'];

/** How the service's own website and those of the schools are doing. */
export function SiteHealthScreen() {
  const [scope, setScope] = useState<(typeof SCOPES)[number]['value']>('platform');
  const [days, setDays] = useState<(typeof PERIODS)[number]['value']>('30');
  // Each pair of scope and period is cached by itself, so going back to one can show its earlier
  // figures.
  const health = useQuery({
    queryKey: [...AREA, scope, days],
    queryFn: () => siteHealth.summary<SiteHealthSummary>(Number(days), scope),
  });
  return (
    <Screen title="Site health" shows={[health]}>
      <View style={styles.choices}>
        <Segmented options={SCOPES} value={scope} onChange={setScope} />
        <Segmented options={PERIODS} value={days} onChange={setDays} />
      </View>
      <Reading of={health} unread="Could not load Site health" tellsFailure loading={<StateView loading />}>
        {summary => <Figures summary={summary} />}
      </Reading>
    </Screen>
  );
}

/**
 * Draws one summary from top to bottom. The sign-up funnel is left out for the schools' websites,
 * and the ranking of websites for the service's own.
 */
function Figures({ summary }: { summary: SiteHealthSummary }) {
  const { scope, totals, funnel, vitals, errors, goals } = summary;
  return (
    <>
      <StatRow>
        <Stat
          icon="people"
          hue="green"
          label="Visitors"
          value={formatNumber(totals.visitors)}
          detail="one a person a day"
        />
        <Stat icon="doc" hue="blue" label="Page views" value={formatNumber(totals.pageviews)} />
        <Stat
          icon="warning"
          hue="rose"
          label="Errors"
          value={errors.filter(({ resolved }) => !resolved).length}
          detail="to look at"
        />
      </StatRow>
      {scope !== 'schools' && <Funnel steps={funnel} />}
      <Section title="Page speed" footer="What three visitors in four saw or better.">
        {vitals.map(vital => {
          // The value is empty for a measure without readings. The row then says so, and it has a
          // pill only if there is a rating.
          const { label, value, rating } = describeVital(vital);
          return (
            <Row
              key={vital.name}
              title={label}
              detail={value ? `${value} · ${vital.samples} readings` : 'No readings yet'}
              accessory={rating && <Pill {...rating} />}
            />
          );
        })}
      </Section>
      <Errors errors={errors} />
      <Ranking title="Pages" rows={summary.pages} nameless="/" />
      <Ranking title="Where they came from" rows={summary.referrers} nameless="Directly" />
      {scope !== 'platform' && <Ranking title="Websites" rows={summary.sites} nameless="?" />}
      <Ranking title="Countries" rows={summary.countries} nameless="Not known" />
      <Ranking
        title="Devices"
        rows={summary.devices.map(({ key, visitors }) => ({ key: DEVICES.get(key ?? '') ?? key, visitors }))}
        nameless="?"
      />
      {goals.length > 0 && (
        <Section title="Forms sent">
          {goals.map(({ name, label, count }) => (
            <Row key={name} title={label} value={formatNumber(count)} />
          ))}
        </Section>
      )}
    </>
  );
}

/**
 * Draws each step as a bar measured against the first step, not against the one before it.
 */
function Funnel({ steps }: { steps: SiteHealthSummary['funnel'] }) {
  // The full length of the bars: with 200 visitors at the first step, 50 at a later one fill 25%.
  // Without steps, or with nobody at the first, the bars stay at 0 instead of dividing by zero.
  const first = steps[0]?.visitors;
  return (
    <Section
      plain
      title="Sign-up funnel"
      footer="Visitors who did each step after the ones before it, the same day."
    >
      <Card style={styles.funnel}>
        {steps.map(({ label, visitors }) => (
          <View key={label} style={styles.step}>
            <View style={styles.words}>
              <Text style={styles.label}>{label}</Text>
              <Text tone="secondary">{formatNumber(visitors)}</Text>
            </View>
            <ProgressBar hue="green" value={first ? (visitors / first) * 100 : 0} />
          </View>
        ))}
      </Card>
    </Section>
  );
}

/**
 * Lists the errors and lets a press switch each between open and fixed.
 */
function Errors({ errors }: { errors: SiteError[] }) {
  // One change for both directions: the error as it stood when pressed decides whether it is
  // reopened or resolved.
  const turn = useChange(
    ({ fingerprint, resolved }: SiteError) =>
      resolved ? siteHealth.reopen(fingerprint) : siteHealth.resolve(fingerprint),
    {
      touches: [AREA],
      // Names the error that a change is about, since all the rows share this one hook.
      about: ({ fingerprint }) => fingerprint,
      // Reads the state from before the press, so resolved being true means that the error has
      // just been reopened.
      done: (_, { resolved }) => (resolved ? 'Reopened' : 'Marked fixed'),
      failed: 'Could not change it',
      // Until the new state is here, a second press would send the same again.
      waits: true,
    },
  );
  return (
    <Section title="Errors" footer="Press an error to mark it fixed; one that happens again comes back.">
      {!errors.length && <Row icon="check" hue="green" title="No errors in this period" />}
      <LongList items={errors} keyOf={({ fingerprint }) => fingerprint}>
        {error => (
          <Row
            title={error.message}
            detail={dotted(
              `${formatNumber(error.count)}× · last ${formatRelative(error.lastSeen)}`,
              error.path,
            )}
            note={<Pill {...standingOf(error)} />}
            onPress={() => turn.run(error)}
          />
        )}
      </LongList>
    </Section>
  );
}

/**
 * The order decides: an error that is fixed shows "Fixed" even if it once came back, and one that
 * came back shows that rather than where it arose. The const assertions keep each tone a literal,
 * as Pill needs one of a fixed set and not just some text.
 */
function standingOf({ resolved, cameBack, source }: SiteError) {
  if (resolved) return { label: 'Fixed' };
  if (cameBack) return { label: 'Came back', tone: 'critical' } as const;
  return { label: source === 'API' ? 'Server' : 'Browser', tone: 'caution' } as const;
}

const Ranking = ({ title, rows, nameless }: { title: string; rows: Ranked; nameless: string }) => (
  <Section title={title}>
    <LongList items={rows} keyOf={({ key }) => key ?? ''}>
      {({ key, visitors }) => <Row title={key ?? nameless} value={formatNumber(visitors)} />}
    </LongList>
    {!rows.length && <Row title="Nothing yet" />}
  </Section>
);

const styles = StyleSheet.create({
  choices: { gap: space.sm },
  funnel: { gap: space.lg },
  step: { gap: space.sm },
  words: { flexDirection: 'row', gap: space.md },
  label: { flex: 1 },
});
