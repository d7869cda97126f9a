/*
 * Lays the demand for streams out in pairs of figures: the number who put a stream first, and
 * under it a line about its room.
 */
import type { StreamDemand } from '@/domain/streams';
import { runsOf } from '@/ui/lists';
import { Stat, StatRow } from '@/ui/Stat';

/** How many want each stream, two beside each other. */
export const Demand = ({ demand }: { demand: readonly StreamDemand[] }) =>
  runsOf(demand, 2).map(pair => (
    <StatRow key={pair[0]!.code}>
      {pair.map(stream => (
        <Stat
          key={stream.code}
          icon="layers"
          hue={stream.oversubscribed ? 'rose' : 'teal'}
          label={stream.label}
          value={stream.firstChoice}
          detail={roomIn(stream)}
        />
      ))}
    </StatRow>
  ));

function roomIn({ capacity, firstChoice, secondChoice, assigned, oversubscribed }: StreamDemand) {
  // A null capacity means no limit and has to be caught before the subtraction below, which would
  // take it for zero.
  if (capacity === null) return `chose it first · no limit · ${secondChoice} second`;
  // With 40 places and 46 first choices, an oversubscribed stream reads "6 over 40". One not
  // flagged, with 31 assigned, reads "31 of 40 used".
  return oversubscribed ? `${firstChoice - capacity} over ${capacity}` : `${assigned} of ${capacity} used`;
}
