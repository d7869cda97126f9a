/*
 * Checks that a new route gets its default fare and stops, that pickup times are validated, and
 * that a change adds no defaults.
 */
import { reads } from './testing';
import { createRouteSchema, updateRouteSchema } from './transport';

const route = { name: 'Bole', code: 'B1' };
// Each refused time is reported under its own stop.
reads('a route', createRouteSchema, [
  [route, { ...route, farePerTerm: '0', stops: [] }],
  [
    {
      ...route,
      stops: [
        { name: 'Edna Mall', sequence: 0, pickupTime: '6:45' },
        { name: 'Gerji', sequence: 0, pickupTime: '24:00' },
      ],
    },
    ['stops.0.pickupTime: Use a time such as 06:45', 'stops.1.pickupTime: Use a time such as 06:45'],
  ],
]);
reads('a changed route', updateRouteSchema, [[{ isActive: true }, { isActive: true }]]);
