/*
 * Gives an overview of routes and vehicles under two tabs, with totals above them. Both queries
 * run whichever tab is shown, because the totals draw on both. Pressing a route opens its riders,
 * and the button at the bottom creates whatever the current tab lists. Both kinds of sheet are
 * rendered beside the screen and opened through useSheet.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useCan } from '@/shell/access';
import { Fab } from '@/ui/Fab';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { FleetList } from './FleetList';
import { NewRouteSheet } from './NewRouteSheet';
import { NewVehicleSheet } from './NewVehicleSheet';
import { RidersSheet } from './RidersSheet';
import { fleetQuery, routesQuery } from './route';
import { RouteCard } from './RouteCard';

/**
 * It names the tab on show and also which sheet for adding is opened.
 */
type Tab = 'routes' | 'fleet';

/** The bus office: where the buses go, who rides them, and the vehicles. */
export function TransportScreen() {
  const can = useCan();
  const [tab, setTab] = useState<Tab>('routes');
  const routes = useQuery(routesQuery);
  const fleet = useQuery(fleetQuery);
  // Keeps the id alone and not the route, so that the open sheet is drawn from the latest list:
  // after a child is taken off and the routes are read again, its rider count and free seats
  // follow.
  const riders = useSheet<string>();
  // Opened with the tab as it was at the press, which decides between the route and the vehicle
  // form.
  const adding = useSheet<Tab>();

  const all = routes.data?.items;
  // Undefined until the fleet is read; both that and 0 leave the figure in its neutral tone.
  const expiring = fleet.data?.items.filter(vehicle => vehicle.paperworkExpiringSoon).length;

  return (
    <>
      <Screen title="Transport" shows={[routes, fleet]} gap="lg">
        <Text variant="footnote" tone="secondary">
          The school’s routes, the stops on them, the children who ride — and the vehicles that carry them.
        </Text>
        <StatRow>
          <Stat icon="route" hue="blue" label="Routes" value={all?.length} />
          <Stat icon="students" hue="indigo" label="Riders" value={sum(all?.map(route => route.riders))} />
        </StatRow>
        <StatRow>
          <Stat icon="location" hue="teal" label="Stops" value={sum(all?.map(({ stops }) => stops.length))} />
          <Stat
            icon="warning"
            tone={expiring ? 'caution' : 'neutral'}
            label="Papers expiring"
            value={expiring}
            onPress={() => setTab('fleet')}
          />
        </StatRow>
        <Segmented
          options={[
            { value: 'routes', label: 'Routes' },
            { value: 'fleet', label: 'Fleet' },
          ]}
          value={tab}
          onChange={setTab}
        />
        {tab === 'routes' ? (
          <Reading
            of={routes}
            strict
            empty={{
              icon: 'bus',
              title: 'No routes yet',
              detail: 'A route is a named run with its stops in order and the times the bus calls at each.',
            }}
          >
            {({ items }) =>
              items.map(route => (
                <RouteCard key={route.id} route={route} onPress={() => riders.open(route.id)} />
              ))
            }
          </Reading>
        ) : (
          <FleetList fleet={fleet} />
        )}
      </Screen>
      {can('transport:create', 'FULL') && (
        <Fab label={tab === 'routes' ? 'Route' : 'Vehicle'} onPress={() => adding.open(tab)} />
      )}
      {riders.show((id, close) => {
        // Looked up at each render. If a new reading no longer lists the route, nothing is drawn
        // for it.
        const route = all?.find(listed => listed.id === id);
        return route && <RidersSheet route={route} onClose={close} />;
      })}
      {adding.show((kind, close) =>
        kind === 'routes' ? <NewRouteSheet onClose={close} /> : <NewVehicleSheet onClose={close} />,
      )}
    </>
  );
}

/**
 * Passes undefined through, so a total that is not known yet does not show as 0. An empty list
 * does give 0, and [3, 5] gives 8.
 */
const sum = (figures?: readonly number[]) => figures?.reduce((total, figure) => total + figure, 0);
