import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { formatClock, formatDate, humanise, plural } from '@/ui/format';
import { LongList } from '@/ui/LongList';
import { Reading } from '@/ui/Reading';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Stat, StatRow } from '@/ui/Stat';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { EndRunSheet } from './EndRunSheet';
import { registerOf, unlistedLine, type Register } from './register';
import { RiderMarks } from './RiderMarks';
import { ridersQuery, type Rider } from './route';
import { runQuery, touchedBy, type Mark, type OpenRun } from './run';

type RunSheetProps = { id: string; routeId: string; onClose: () => void };

/** The register of a run: who got on, who got off, and who was not at the stop. */
export function RunSheet({ id, routeId, onClose }: RunSheetProps) {
  const mayRun = useCan()('transport:update', 'FULL');
  const reading = useQuery(runQuery(id));
  const run = reading.data;
  const riders = useQuery(ridersQuery(routeId));
  const ending = useSheet();

  const isOpen = run?.status === 'IN_PROGRESS';
  const register = run && riders.data && registerOf(run, riders.data.items);
  return (
    <Sheet
      onClose={onClose}
      title={run ? `${run.route.name} · ${humanise(run.leg)}` : 'Run'}
      subtitle={run && [formatDate(run.runOn), run.vehicle?.registration].filter(Boolean).join(' · ')}
      footer={
        mayRun && isOpen && <Button variant="outline" icon="flag" label="End the run" onPress={ending.open} />
      }
    >
      <Reading of={reading}>
        {({ counts, incidentNote }) => (
          <>
            <StatRow>
              <Stat icon="bus" hue="blue" label="On" value={counts.boarded} />
              <Stat icon="location" hue="green" label="Off" value={counts.alighted} />
              <Stat icon="warning" hue="orange" label="Absent" value={counts.absent} />
            </StatRow>
            {isOpen && register && <StillOpen {...register} />}
            {incidentNote && (
              <Banner tone="caution" icon="warning" title="Noted on this run" detail={incidentNote} />
            )}
            <Reading
              of={riders}
              isEmpty={() => !register?.stops.length}
              empty={{ icon: 'students', title: 'Nobody rides this leg' }}
            >
              {() => run && register && <Riders run={run} register={register} mayMark={mayRun && isOpen} />}
            </Reading>
          </>
        )}
      </Reading>
      {ending.show((_, close) => (
        <EndRunSheet id={id} register={register} onClose={close} onEnded={onClose} />
      ))}
    </Sheet>
  );
}

/** It stays when everybody is accounted for: rows that moved up would put another child under the thumb. */
function StillOpen({ open, unlisted, stops }: Register) {
  if (!stops.length && !unlisted) return null;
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

type RidersProps = { run: OpenRun; register: Register; mayMark: boolean };

function Riders({ run: { id, leg }, register: { stops, marks }, mayMark }: RidersProps) {
  const cache = useQueryClient();
  /** Under way, or without an answer: by child. */
  const [tapped, setTapped] = useState<Partial<Record<string, Mark>>>({});
  const mark = useChange(
    ({ student, stop, event }: Rider & { event: Mark }) => {
      setTapped(now => ({ ...now, [student.id]: event }));
      return transport.recordBoarding(id, { studentId: student.id, stopId: stop.id, event });
    },
    {
      touches: touchedBy(id),
      failed: 'Not recorded',
      // Children get on faster than a bad line answers: each has their own mark under way.
      about: ({ student }) => student.id,
      onDone: (_, { student, event }) => {
        setTapped(now => ({ ...now, [student.id]: undefined }));
        cache.setQueryData<OpenRun>(
          runQuery(id).queryKey,
          known => known && { ...known, boardings: [...known.boardings, { student, event }] },
        );
      },
    },
  );

  return stops.map(riders => {
    const [{ stop }] = riders;
    return (
      <Section
        key={stop.id}
        title={leg === 'MORNING' ? `${stop.name} · ${formatClock(stop.pickupTime)}` : stop.name}
      >
        <LongList items={riders} keyOf={rider => rider.id}>
          {rider => (
            <RiderMarks
              rider={rider}
              mark={marks.get(rider.student.id)}
              tapped={tapped[rider.student.id]}
              isBusy={mark.isBusyWith(rider.student.id)}
              onMark={mayMark ? event => mark.run({ ...rider, event }) : undefined}
            />
          )}
        </LongList>
      </Section>
    );
  });
}
