/*
 * Shows the clinic's visits and day figures, and puts children sent home without word to the
 * family above everything else. Two queries feed it separately: the visits give the list and the
 * banner, the dashboard gives the figures. Neither waits for the other, so the list can stand
 * while the figures are still missing. A press on a visit opens `VisitSheet` with that visit, and
 * the floating button opens an empty `RecordVisitSheet` for those who may create health entries.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { wellbeing, type ClinicVisit } from '@/client/endpoints/wellbeing';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { formatDateTime } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { humanise, inOnePiece } from '@/ui/words';
import { HEALTH, isFollowed, isUntold, outcomeTone, patientOf, visitsQuery } from './clinic';
import { RecordVisitSheet } from './RecordVisitSheet';
import { VisitSheet } from './VisitSheet';

/** Of today, but for those who are due or have a condition. */
interface Figures {
  /**
   * The total for the day; `sentHome` is shown as a detail beneath it.
   */
  todayVisits: number;
  sentHome: number;
  unnotified: number;
  immunisationsDue: number;
  withConditions: number;
}

/** Who has been to the school's clinic. */
export function ClinicScreen() {
  const can = useCan();
  // The key starts with `HEALTH`, the prefix that the health record's query and its save use too,
  // so a change that touches `HEALTH` covers these figures as well.
  const figures = useQuery({
    queryKey: [...HEALTH, 'dashboard'],
    queryFn: () => wellbeing.healthDashboard<Figures>(),
  });
  const visits = useQuery(visitsQuery);
  // Carries no subject, as a new visit starts from nothing; `looking` carries the visit that was
  // pressed.
  const recording = useSheet();
  const looking = useSheet<ClinicVisit>();
  // Taken from the visits answer and not from the dashboard. It is 0 until that answer arrives, so
  // the banner does not show during loading.
  const untold = visits.data?.unnotified ?? 0;

  // The figures are left out until they have data, whereas the visits go through `Reading`, which
  // is given the words for an empty list. Marking in `VisitSheet` needs the update permission at
  // `FULL`, a stricter check than the one for recording.
  return (
    <>
      <Screen title="Clinic" shows={[visits, figures]} gap="lg">
        {untold > 0 && (
          <Banner
            tone="critical"
            icon="phone"
            title={`${plural(untold, 'child was', 'children were')} sent home without the family being told`}
            detail="That is the one thing on this page that cannot wait."
          />
        )}
        {figures.data && <Overview {...figures.data} />}
        <Reading
          of={visits}
          tellsFailure
          empty={{
            icon: 'medical',
            title: 'Nobody has been in',
            detail:
              "A visit recorded here becomes part of the child's medical record and, where a child is sent home, tells the family straight away.",
          }}
        >
          {({ items }) => (
            <Section title="Visits">
              <LongList items={items}>
                {visit => <VisitRow visit={visit} onPress={() => looking.open(visit)} />}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {can('health:create') && <Fab icon="medical" label="Record a visit" onPress={recording.open} />}
      {recording.show((_, close) => (
        <RecordVisitSheet onClose={close} />
      ))}
      {looking.show((visit, close) => (
        <VisitSheet visit={visit} mayMark={can('health:update', 'FULL')} onClose={close} />
      ))}
    </>
  );
}

/**
 * A single family not told turns its figure critical; at 0 it stays neutral.
 */
const Overview = ({ todayVisits, sentHome, unnotified, immunisationsDue, withConditions }: Figures) => (
  <View style={{ gap: space.md }}>
    <StatRow>
      <Stat icon="medical" hue="rose" label="Today" value={todayVisits} detail={`${sentHome} sent home`} />
      <Stat
        icon="phone"
        hue="amber"
        label="Families not told"
        value={unnotified}
        tone={unnotified > 0 ? 'critical' : 'neutral'}
      />
    </StatRow>
    <StatRow>
      <Stat icon="calendar" hue="sky" label="Vaccinations due" value={immunisationsDue} />
      <Stat icon="heart" hue="violet" label="With conditions" value={withConditions} />
    </StatRow>
  </View>
);

/**
 * Two separate checks: `isFollowed` decides whether the family is mentioned at all, and `isUntold`
 * chooses the wording and the colour. A visit that is not followed shows its outcome alone.
 */
const VisitRow = ({ visit, onPress }: { visit: ClinicVisit; onPress: () => void }) => (
  <Row
    icon="medical"
    hue={isUntold(visit) ? 'rose' : 'teal'}
    title={patientOf(visit)}
    detail={`${inOnePiece(formatDateTime(visit.visitedAt))} · ${visit.complaint}`}
    // A long complaint is cut, and whether the family knows must not be cut with it.
    note={
      <>
        <Pill tone={outcomeTone(visit.outcome)} label={humanise(visit.outcome)} />
        {isFollowed(visit) && (
          <Text variant="footnote" tone={isUntold(visit) ? 'critical' : 'secondary'}>
            {isUntold(visit) ? 'family NOT told' : 'family told'}
          </Text>
        )}
      </>
    }
    onPress={onPress}
  />
);
