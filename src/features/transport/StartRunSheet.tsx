/*
 * Starts a run for the given day from a route, a leg and an optional odometer reading. The form
 * begins with likely choices, useSave sends what body builds, and the id in the answer goes to the
 * caller together with the route that was sent.
 */
import { fieldProblems } from '@/client/fieldProblems';
import { useState } from 'react';
import { transport } from '@/client/endpoints/transport';
import { presentMoment } from '@/device/clock';
import { Button } from '@/ui/Button';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import type { BusRoute } from './route';
import { LEGS, runsQuery, type Leg } from './run';

type StartRunSheetProps = {
  day: string;
  routes: readonly BusRoute[];
  /** The route that the page shows; none where it shows them all. */
  chosen: string;
  onClose: () => void;
  onStarted: (run: { id: string; routeId: string }) => void;
};

export function StartRunSheet({ day, routes, chosen, onClose, onStarted }: StartRunSheetProps) {
  // The page's chosen route comes first, then the first of the list. With no routes the id stays
  // empty and Start is disabled.
  const [routeId, setRouteId] = useState(chosen || (routes[0]?.id ?? ''));
  // Guessed once, when the sheet opens: 11:59 gives the morning, 12:00 the afternoon.
  const [leg, setLeg] = useState<Leg>(() => (presentMoment().getHours() < 12 ? 'MORNING' : 'AFTERNOON'));
  const [odometer, setOdometer] = useState('');

  // The list read here is that of the whole day, without a route filter, while touches covers the
  // lists of every day and route.
  const start = useSave({
    list: runsQuery(day),
    // The vehicle is the one of the chosen route, if it has one. A blank odometer is sent as
    // undefined, not as 0.
    body: () => ({
      routeId,
      runOn: day,
      leg,
      vehicleId: routes.find(({ id }) => id === routeId)?.vehicle?.id,
      startOdometerKm: odometer.trim() ? readCount(odometer) : undefined,
    }),
    add: transport.startTrip<{ id: string }>,
    // Route and leg are enough to recognise the run, as the list already holds a single day.
    isIt: (run, sent) => run.route.id === sent.routeId && run.leg === sent.leg,
    about: sent => `${sent.routeId} ${sent.leg}`,
    touches: [['transport', 'trips']],
    done: ['Run started', 'The register is open.'],
    failed: 'Not started',
    // The route is taken from what was sent, since the choice in the form may have changed in the
    // meantime.
    onDone: ({ id }, sent) => onStarted({ id, routeId: sent.routeId }),
  });
  const problems = fieldProblems(start.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Start a run"
      subtitle={formatDate(day)}
      footer={<Button icon="route" label="Start" disabled={!routeId} busy={start.busy} onPress={start.run} />}
    >
      <SelectField
        label="Route"
        options={routes.map(({ id, name, code, vehicle }) => ({
          value: id,
          label: `${name} · ${code}`,
          detail: vehicle?.registration ?? 'No vehicle',
        }))}
        value={routeId}
        onChange={setRouteId}
      />
      <Segmented options={LEGS} value={leg} onChange={setLeg} />
      <Field
        label="Odometer (km)"
        problem={problems.startOdometerKm}
        hint="Optional — what the clock reads as the bus sets off."
        figure="count"
        value={odometer}
        onChangeText={setOdometer}
      />
    </Sheet>
  );
}
