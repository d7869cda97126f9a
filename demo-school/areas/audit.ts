/*
 * Answers the audit requests from two sources: the trail, asked for through trail() at each
 * request, and the alerts, made once when the area is set up. Log queries filter the trail and
 * then take one page of what is left, while actors and facets tally it by a key. Triage changes an
 * alert object in place, so the next alert list shows its new status.
 */
import { fields, find, matches, PAGE, pageOf, refuse, type Area } from '../area';
import { auditTrailOf, makeAlerts, type StoredEvent } from '../data/auditTrail';
import { daysAfter } from '../data/moments';

/**
 * The Set keeps each key once, in order of first appearance, and the events are then counted per
 * key: keys a, b, a give a with 2 and b with 1. No events give an empty list.
 */
const countedBy = (events: StoredEvent[], keyOf: (event: StoredEvent) => string) =>
  [...new Set(events.map(keyOf))].map(value => ({
    value,
    events: events.filter(event => keyOf(event) === value).length,
  }));

/** Who did what at the school, and what looks odd about it. */
const audit: Area = school => {
  const { get, post } = school;
  const trail = auditTrailOf(school);
  const alerts = makeAlerts(school);

  get(
    '/audit/logs',
    {
      query: fields('search', 'actorId', 'module', 'action', 'outcome', 'from', 'to', 'changedOnly', ...PAGE),
      can: 'audit:view',
    },
    ({ query }) => {
      const { search, actorId, module, action, outcome, from, to, changedOnly } = query;
      const found = trail().filter(event => {
        // Both bounds are inclusive, so the same day as from and to keeps the events of that day.
        // A filter left empty lets each event pass its test.
        const day = daysAfter(event.createdAt, 0);
        return (
          matches(search, event.description, event.actorName, event.entityLabel) &&
          (!actorId || event.actorId === actorId) &&
          (!module || event.module === module) &&
          (!action || event.action === action) &&
          (!outcome || event.outcome === outcome) &&
          (!from || day >= from) &&
          (!to || day <= to) &&
          (!changedOnly || event.diff.length > 0)
        );
      });
      // Paging comes after filtering, so pages are cut from the matches alone. The list then swaps
      // each diff for its field names; the route for a single event returns the diff itself.
      const { items, ...page } = pageOf(found, query);
      return {
        ...page,
        items: items.map(({ diff, ...event }) => ({
          ...event,
          changedFields: diff.map(({ field }) => field),
        })),
      };
    },
  );
  get('/audit/logs/:id', { can: 'audit:view' }, ({ params }) => find(trail(), params.id, 'event'));

  // Each id was taken from the trail, so looking it up there finds an event, and the first one
  // found supplies the name.
  get('/audit/actors', { can: 'audit:view' }, () => ({
    items: countedBy(trail(), ({ actorId }) => actorId).map(({ value, events }) => ({
      ...{ id: value, events },
      name: trail().find(({ actorId }) => actorId === value)!.actorName,
    })),
  }));
  get('/audit/facets', { can: 'audit:view' }, () => ({
    modules: countedBy(trail(), ({ module }) => module),
    actions: countedBy(trail(), ({ action }) => action),
  }));

  get('/audit/alerts', { query: fields('status'), can: ['audit:view', 'FULL'] }, ({ query }) => ({
    items: alerts.filter(({ status }) => !query.status || status === query.status),
  }));
  post(
    '/audit/alerts/:id/triage',
    { body: fields('status', 'note'), can: ['audit:view', 'FULL'] },
    ({ params, body }) => {
      const alert = find(alerts, params.id, 'alert');
      if (['RESOLVED', 'DISMISSED'].includes(alert.status))
        refuse('CONFLICT', 'This alert is closed already.');
      // A triage without a note sets the resolution to null, even where an earlier triage left a
      // text.
      Object.assign(alert, { status: body.status, resolution: body.note ?? null });
    },
  );
};

export default audit;
