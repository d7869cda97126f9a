/*
 * Shows the runs of one day, for all routes or a single one, with the day's figures below. The
 * chosen day and route feed one query, whose answer fills both the list and the figures. Tapping a
 * run opens its register, and starting a new one leads to the same sheet. The marks are kept at
 * this level and handed down to the register, and the page is held while some of them are not
 * recorded.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { utcDate } from '@/device/clock';
import { useCan } from '@/shell/access';
import { ChipPick } from '@/ui/Chip';
import { DateField } from '@/ui/DateField';
import { formatDateTime } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { useShownDay } from '@/ui/now';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise, inOnePiece } from '@/ui/words';
import type { BusRoute } from './route';
import { carriedBy, runsQuery, STATUS_TONES, type Run } from './run';
import { RunSheet } from './RunSheet';
import { StartRunSheet } from './StartRunSheet';
import { useMarks } from './useMarks';

/** The day's journeys of the buses, each with its register. */
export function RunsScreen() {
  const mayRun = useCan()('transport:update', 'FULL');
  const [day, setDay] = useShownDay(utcDate);
  // The first value is that of the "All routes" chip, which runsQuery turns into no route filter
  // at all.
  const [routeId, setRouteId] = useState('');
  // This list is fetched with an argument that routesQuery does not pass, so it needs a key of its
  // own. The key still begins with the same two parts, so invalidating ['transport', 'routes']
  // reaches both lists.
  const routes = useQuery({
    queryKey: ['transport', 'routes', 'active'],
    queryFn: () => transport.routes<{ items: BusRoute[] }>(true),
  });
  // Day and route are part of the key, so each combination is cached as a list of its own.
  const runs = useQuery(runsQuery(day, routeId));
  const starting = useSheet();
  // The register needs both ids: one reads the run, the other reads the riders of its route.
  const looking = useSheet<{ id: string; routeId: string }>();
  // Empty while the routes are unread as well as when there are none, so the button for starting a
  // run stays away in both cases. The empty text checks routes.data too, to tell the two apart.
  const running = routes.data?.items ?? [];
  // Called here and not in RunSheet, because the page must still know of unrecorded marks once
  // that sheet is closed.
  const marking = useMarks();
  useHeldPage(!marking.areAllRecorded, { message: 'Some marks have not reached the school.' });

  return (
    <>
      <Screen title="Runs" shows={[runs, routes]} gap="lg">
        <Text variant="footnote" tone="secondary">
          Each run keeps a register: who got on, where they got off, and who was not at the stop.
        </Text>
        <DateField label="Day" value={day} onChange={setDay} />
        {running.length > 1 && (
          <ChipPick
            options={[{ id: '', code: 'All routes' }, ...running].map(({ id, code }) => ({
              value: id,
              label: code,
            }))}
            value={routeId}
            onChange={setRouteId}
          />
        )}
        <Reading
          of={runs}
          tellsFailure
          empty={{
            icon: 'bus',
            title: 'No runs on this day',
            detail: !mayRun
              ? undefined
              : routes.data && !running.length
                ? 'Add a route first, under Transport.'
                : 'Start a run when the bus sets off and keep its register as children get on and off.',
          }}
        >
          {({ items }) => (
            <Section>
              {items.map(run => (
                <RunRow
                  key={run.id}
                  run={run}
                  onPress={() => looking.open({ id: run.id, routeId: run.route.id })}
                />
              ))}
            </Section>
          )}
        </Reading>
        <Figures runs={runs.data?.items} />
      </Screen>
      {mayRun && running.length > 0 && <Fab icon="route" label="Start a run" onPress={starting.open} />}
      {starting.show((_, close) => (
        <StartRunSheet
          day={day}
          routes={running}
          chosen={routeId}
          onClose={close}
          onStarted={run => {
            close();
            // What arrives here is just the id and the routeId, which is all that the register
            // sheet is opened with.
            looking.open(run);
          }}
        />
      ))}
      {looking.show((run, close) => (
        <RunSheet {...run} marking={marking} onClose={close} />
      ))}
    </>
  );
}

/**
 * The counts may be missing from a listed run; their line is then dropped by the filter instead of
 * leaving a gap. With 12 boarded, 10 alighted and 1 absent it reads "12 on · 10 off · 1 absent".
 */
const RunRow = ({ run, onPress }: { run: Run; onPress: () => void }) => (
  <Row
    sentences
    icon="bus"
    hue={run.status === 'IN_PROGRESS' ? 'blue' : 'slate'}
    title={`${run.route.name} · ${humanise(run.leg)}`}
    detail={[
      dotted(run.vehicle?.registration, run.startedAt && inOnePiece(`Left ${formatDateTime(run.startedAt)}`)),
      run.counts && `${run.counts.boarded} on · ${run.counts.alighted} off · ${run.counts.absent} absent`,
    ]
      .filter(Boolean)
      .join('\n')}
    note={<Pill label={humanise(run.status)} tone={STATUS_TONES[run.status]} />}
    onPress={onPress}
  />
);

/**
 * Until the runs are read the figures stay undefined, which is not the same as 0: an empty day
 * gives real zeros.
 */
function Figures({ runs }: { runs?: readonly Run[] }) {
  // A run without counts adds nothing here, while carriedBy can fall back on boardingCount. One
  // run with 12 boarded and another with no counts but a boardingCount of 9 give 21 children
  // carried.
  const absent = runs?.reduce((sum, { counts }) => sum + (counts?.absent ?? 0), 0);
  return (
    <>
      <StatRow>
        <Stat icon="route" hue="blue" label="Runs" value={runs?.length} />
        <Stat
          icon="bus"
          hue="amber"
          label="Out now"
          value={runs?.filter(({ status }) => status === 'IN_PROGRESS').length}
        />
      </StatRow>
      <StatRow>
        <Stat
          icon="students"
          hue="indigo"
          label="Children carried"
          value={runs?.reduce((sum, run) => sum + carriedBy(run), 0)}
        />
        <Stat icon="warning" tone={absent ? 'caution' : 'neutral'} label="Absent" value={absent} />
      </StatRow>
    </>
  );
}
