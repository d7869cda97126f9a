/*
 * Shows the register of one run and, while the run is in progress, lets a permitted user mark
 * children and end it. Two readings are joined here: the run with its marks, and the riders of its
 * route. registerOf combines them with the taps made on this device, and the banner, the rows and
 * the sheet for ending all use that one result. Each new reading of the run is also handed back to
 * marking, which belongs to the caller.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useEffectEvent } from 'react';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { formatClock, formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Stat, StatRow } from '@/ui/Stat';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { EndRunSheet } from './EndRunSheet';
import { registerOf, unlistedLine, type Register } from './register';
import { RiderMarks } from './RiderMarks';
import { ridersQuery } from './route';
import { runQuery, type OpenRun } from './run';
import type { Marks } from './useMarks';

type RunSheetProps = { id: string; routeId: string; marking: Marks; onClose: () => void };

/** The register of a run: who got on, who got off, and who was not at the stop. */
export function RunSheet({ id, routeId, marking, onClose }: RunSheetProps) {
  const mayRun = useCan()('transport:update', 'FULL');
  // Others may have marked children, or put some on this bus, a moment ago.
  const reading = useQuery({ ...runQuery(id), refetchOnMount: 'always' });
  // Undefined until the first reading has come; what depends on the run has to allow for that.
  const run = reading.data;
  const riders = useQuery({ ...ridersQuery(routeId), refetchOnMount: 'always' });
  // An effect event calls the compare of the latest render without being a dependency. With
  // marking.compare in the list below, the effect would also run whenever that function changed,
  // and not just for a new reading.
  const compare = useEffectEvent(marking.compare);
  useEffect(() => {
    if (run) compare(run);
  }, [run]);
  const ending = useSheet();

  // False as well while the run is still being read, so the marks and the button for ending appear
  // no sooner than the status is known.
  const isOpen = run?.status === 'IN_PROGRESS';
  const taps = marking.tapsIn(id);
  // Undefined until both readings have data. It is worked out anew at each render, so a tap shows
  // in the register without waiting for the school.
  const register = run && riders.data && registerOf(run, riders.data.items, taps);
  return (
    <Sheet
      onClose={onClose}
      title={run ? `${run.route.name} · ${humanise(run.leg)}` : 'Run'}
      subtitle={run && dotted(formatDate(run.runOn), run.vehicle?.registration)}
      footer={
        mayRun && isOpen && <Button variant="outline" icon="flag" label="End the run" onPress={ending.open} />
      }
    >
      <Reading of={reading}>
        {({ counts, incidentNote }) => (
          <>
            {isOpen && register && <StillOpen {...register} />}
            {incidentNote && (
              <Banner tone="caution" icon="warning" title="Noted on this run" detail={incidentNote} />
            )}
            <Reading
              of={riders}
              isEmpty={() => !register?.stops.length}
              empty={{ icon: 'students', title: 'Nobody rides this leg' }}
            >
              {() =>
                run &&
                register && (
                  <Riders run={run} register={register} marking={marking} mayMark={mayRun && isOpen} />
                )
              }
            </Reading>
            <StatRow>
              <Stat icon="bus" hue="blue" label="On" value={counts.boarded} />
              <Stat icon="location" hue="green" label="Off" value={counts.alighted} />
              <Stat icon="warning" hue="orange" label="Absent" value={counts.absent} />
            </StatRow>
          </>
        )}
      </Reading>
      {ending.show((_, close) => (
        <EndRunSheet id={id} register={register} taps={taps} onClose={close} onEnded={onClose} />
      ))}
    </Sheet>
  );
}

/** It stays when everybody is accounted for: rows that moved up would put another child under the thumb. */
function StillOpen({ open, unlisted, stops }: Register) {
  // With no rows and nobody unlisted there is nothing to account for. Unlisted children alone
  // still bring up the banner, as no row would show them.
  if (!stops.length && !unlisted) return null;
  // The two never overlap: open holds children on this leg's list, unlisted counts those who are
  // not on it. Two open and one unlisted make "3 children still to account for".
  const count = open.length + unlisted;
  return count ? (
    <Banner
      icon="students"
      title={`${plural(count, 'child', 'children')} still to account for`}
      detail={unlisted ? unlistedLine(unlisted) : undefined}
    />
  ) : (
    <Banner tone="positive" title="Everybody is accounted for" />
  );
}

type RidersProps = { run: OpenRun; register: Register; marking: Marks; mayMark: boolean };

/**
 * Without mayMark the rows get no onMark. A row gets mark and tap separately: mark is the last one
 * known to be recorded, tap is what was pressed here and may still be under way.
 */
const Riders = ({ run, register: { stops, marks }, marking, mayMark }: RidersProps) =>
  stops.map(riders => {
    // A group has at least one rider, and all of its riders share a stop id, so the first one can
    // speak for the stop.
    const [{ stop }] = riders;
    return (
      <Section
        key={stop.id}
        title={run.leg === 'MORNING' ? `${stop.name} · ${formatClock(stop.pickupTime)}` : stop.name}
      >
        <LongList items={riders}>
          {rider => (
            <RiderMarks
              rider={rider}
              mark={marks.get(rider.student.id)}
              tap={marking.tapsIn(run.id)[rider.student.id]}
              onMark={mayMark ? event => marking.mark({ run, rider, event }) : undefined}
            />
          )}
        </LongList>
      </Section>
    );
  });
