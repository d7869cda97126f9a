/*
 * Lists the school's vehicles, one row each, with their seats, routes, insurance and status.
 * Reading takes the state of the query and shows either the empty message or the rows built from
 * its items.
 */
import { formatDate } from '@/ui/dates';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import type { Tone } from '@/ui/tone';
import { dotted, humanise } from '@/ui/words';
import type { Vehicle } from './route';

/**
 * Partial makes the type admit that a status may be absent here; VehicleRow then falls back to
 * neutral.
 */
const STATUS_TONES: Partial<Record<string, Tone>> = {
  ACTIVE: 'positive',
  IN_SERVICE: 'positive',
  MAINTENANCE: 'caution',
};

export const FleetList = ({ fleet }: { fleet: ReadingState<{ items: Vehicle[] }> }) => (
  <Reading
    of={fleet}
    strict
    empty={{
      icon: 'bus',
      title: 'No vehicles yet',
      detail: 'Add each bus or van with its seats and when its insurance runs out.',
    }}
  >
    {({ items }) => (
      <Section footer="Paperwork running out within the month is flagged so it is renewed before the vehicle has to stop.">
        {items.map(vehicle => (
          <VehicleRow key={vehicle.id} {...vehicle} />
        ))}
      </Section>
    )}
  </Reading>
);

function VehicleRow({
  registration,
  kind,
  make,
  seats,
  routes,
  insuranceExpiryOn,
  paperworkExpiringSoon,
  status,
}: Vehicle) {
  // Expiring paperwork outranks the status in colour: an ACTIVE vehicle gets a rose icon and a
  // caution pill, though the pill still reads as its status. The words "renew soon" need an expiry
  // date as well; without one the line says the insurance is not recorded.
  return (
    <Row
      sentences
      icon="bus"
      hue={paperworkExpiringSoon ? 'rose' : 'amber'}
      title={registration}
      detail={[
        dotted(humanise(kind), make, plural(seats, 'seat')),
        routes.length ? `Runs ${routes.map(({ code }) => code).join(', ')}` : 'On no route',
        insuranceExpiryOn
          ? `Insured to ${formatDate(insuranceExpiryOn)}${paperworkExpiringSoon ? ' — renew soon' : ''}`
          : 'Insurance not recorded',
      ].join('\n')}
      accessory={
        <Pill
          label={humanise(status)}
          tone={paperworkExpiringSoon ? 'caution' : (STATUS_TONES[status] ?? 'neutral')}
        />
      }
    />
  );
}
