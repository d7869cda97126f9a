/*
 * Keeps the website's events and their registrations in the list that websiteOf supplies. An event
 * starts as a draft, changes its status through a separate route and can be deleted while it is
 * not published. Answers about events pass through describe, which replaces the registrations by a
 * count; the registrations themselves have their own route.
 */
import { randomUUID } from 'node:crypto';
import { createSiteEventSchema, publishContentSchema, updateSiteEventSchema } from '@/schemas';
import { change, find, refuse, type Area } from '../../area';
import { websiteOf, type StoredEvent } from '../../data/website';

/** What the website invites the public to. */
const events: Area = school => {
  const { get, post, patch, remove } = school;
  const { events } = websiteOf(school);
  const eventWith = (id: string) => find(events, id, 'event');
  // Counts registrations, not people, and just those with the status REGISTERED.
  const describe = ({ registrations, ...event }: StoredEvent) => ({
    ...event,
    registeredCount: registrations.filter(({ status }) => status === 'REGISTERED').length,
  });

  get('/cms/events', { can: 'cms:view' }, () => ({ items: events.map(describe) }));
  get('/cms/events/:id', { can: 'cms:view' }, ({ params }) => describe(eventWith(params.id)));
  get('/cms/events/:id/registrations', { can: 'cms:view' }, ({ params }) => {
    const { registrations } = eventWith(params.id);
    // Adds up party sizes whatever the status. Two registered parties of 2 and 3 give totalPeople
    // 5 here, but a registeredCount of 2 in describe. With no registrations the sum is 0.
    return {
      items: registrations,
      totalPeople: registrations.reduce((sum, { partySize }) => sum + partySize, 0),
    };
  });

  post('/cms/events', { can: 'cms:create', body: createSiteEventSchema }, ({ body }) => {
    const { title, slug, startsAt, category, allowsRegistration } = body;
    // Checked before anything is stored, so a refused event leaves the list unchanged.
    if (events.some(event => event.slug === slug)) refuse('CONFLICT', 'Another event has this address.');
    // Status and registrations are fixed here and not taken from the body. Optional details that
    // are missing become null.
    const event: StoredEvent = {
      ...{ id: randomUUID(), status: 'DRAFT', registrations: [] },
      ...{ title, slug, startsAt, category, allowsRegistration },
      description: body.description ?? null,
      location: body.location ?? null,
      endsAt: body.endsAt ?? null,
      capacity: body.capacity ?? null,
    };
    events.push(event);
    return describe(event);
  });
  patch('/cms/events/:id', { can: 'cms:update', body: updateSiteEventSchema }, ({ params, body }) => {
    // Status is not among the fields picked, so publishing goes through the status route alone.
    const { title, slug, description, startsAt, endsAt, location, category, allowsRegistration, capacity } =
      body;
    return describe(
      change(eventWith(params.id), {
        ...{ title, slug, description, startsAt, endsAt, location, category, allowsRegistration, capacity },
      }),
    );
  });
  post('/cms/events/:id/status', { can: 'cms:update', body: publishContentSchema }, ({ params, body }) => {
    eventWith(params.id).status = body.status;
  });
  remove('/cms/events/:id', { can: 'cms:delete', reason: true }, ({ params }) => {
    const event = eventWith(params.id);
    // A published event must first be given another status; the check comes before the splice so
    // that a refusal removes nothing.
    if (event.status === 'PUBLISHED') refuse('CONFLICT', 'Take the event off the site first.');
    events.splice(events.indexOf(event), 1);
  });
};

export default events;
