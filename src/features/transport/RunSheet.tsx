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
import { RiderMarks } from './RiderMarks';
import { ridersQuery, type Rider } from './route';
import { registerOf, runQuery, touchedBy, type Mark, type OpenRun, type Register } from './run';

/** The register of a run: who got on, who got off, and who was not at the stop. */
export function RunSheet({ id, onClose }: { id: string; onClose: () => void }) {
  const mayRun = useCan()('transport:update', 'FULL');
  const reading = useQuery(runQuery(id));
  const run = reading.data;
  const routeId = run?.route.id;
  const riders = useQuery({ ...ridersQuery(routeId ?? ''), enabled: !!routeId });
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
      detail={unlisted ? `${unlisted} of them got on and have since been taken off this route.` : undefined}
    />
  ) : (
    <Banner tone="positive" title="Everybody is accounted for" />
  );
}

type RidersProps = { run: OpenRun; register: Register; mayMark: boolean };

function Riders({ run: { id, leg }, register: { stops, marks }, mayMark }: RidersProps) {
  const cache = useQueryClient();
  const [unsent, setUnsent] = useState<Partial<Record<string, Mark>>>({});
  const mark = useChange(
    async ({ student, stop, event }: Rider & { event: Mark }) => {
      setUnsent(now => ({ ...now, [student.id]: undefined }));
      try {
        await transport.recordBoarding(id, { studentId: student.id, stopId: stop.id, event });
      } catch (failure) {
        setUnsent(now => ({ ...now, [student.id]: event }));
        throw failure;
      }
    },
    {
      touches: touchedBy(id),
      failed: 'Not recorded',
      // Children get on faster than a bad line answers: each has their own mark under way.
      about: ({ student }) => student.id,
      onDone: (_, { student, event }) =>
        cache.setQueryData<OpenRun>(
          runQuery(id).queryKey,
          known => known && { ...known, boardings: [...known.boardings, { student, event }] },
        ),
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
              unsent={unsent[rider.student.id]}
              isBusy={mark.isBusyWith(rider.student.id)}
              onMark={mayMark ? event => mark.run({ ...rider, event }) : undefined}
            />
          )}
        </LongList>
      </Section>
    );
  });
}
