/*
 * Draws one route as a card with a single pressable row: vehicle and seats, whether it runs, its
 * stops with their times, and a closing line with fare, distance and riders. It reads nothing
 * itself and hands the press to its caller.
 */
import { View } from 'react-native';
import { Card } from '@/ui/Card';
import { formatClock } from '@/ui/dates';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';
import type { BusRoute } from './route';

/** A route with its stops; tapping it shows who rides it. */
export function RouteCard({ route, onPress }: { route: BusRoute; onPress: () => void }) {
  // The stops are drawn in the order in which they arrive, and sequence counts from 0, so a stop
  // with sequence 0 is shown as "1.". The fare is text and goes through Number before the
  // comparison: "0.00" reads as no separate fare, "350.00" as an amount a term.
  const { name, code, vehicle, seatsLeft, isActive, stops, farePerTerm, distanceKm, riders } = route;
  return (
    <Card padded={false}>
      <Row
        sentences
        icon="route"
        hue="blue"
        title={`${name} · ${code}`}
        detail={
          vehicle
            ? `${vehicle.registration} · ${seatsLeft ?? 0} of ${vehicle.seats} seats left`
            : 'No vehicle assigned'
        }
        note={isActive ? <Pill tone="positive" label="Running" /> : <Pill label="Not running" />}
        onPress={onPress}
        below={
          <>
            {stops.length > 0 && (
              <View style={{ gap: 4 }}>
                {stops.map(stop => (
                  <Text key={stop.id} variant="footnote" tone="secondary">
                    {`${stop.sequence + 1}. ${stop.name} — ${formatClock(stop.pickupTime)}`}
                  </Text>
                ))}
              </View>
            )}
            <Text variant="footnote">
              {dotted(
                Number(farePerTerm) > 0 ? `${formatBirr(farePerTerm)} a term` : 'No separate fare',
                distanceKm && `${distanceKm} km`,
                plural(riders, 'rider'),
              )}
            </Text>
          </>
        }
      />
    </Card>
  );
}
