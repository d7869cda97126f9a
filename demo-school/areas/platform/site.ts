/*
 * Lets operators edit the public website: its content blocks, posts, showcase, questions and
 * incoming messages. All of it comes from one `makeSite` call and is changed in place, so the
 * summary and the lists see each edit at once. Three of the collections share the same four routes
 * through `list` and differ only in their schema and in how a record is made.
 */
import { randomUUID } from 'node:crypto';
import {
  marketingContentSchemas,
  marketingFaqSchema,
  marketingMessageUpdateSchema,
  marketingPostSchema,
  marketingShowcaseSchema,
} from '@/schemas';
import { change, fields, find, refuse, type Area, type Rules } from '../../area';
import { makeSite } from '../../data/serviceSite';
import { platformSchoolsOf } from '../../data/platformSchools';

const sees = { can: 'platform:view' } as const;
const manages = { can: ['platform:manage', 'FULL'] } as const;

/** The service's own website, as its operators write it. */
const site: Area = tools => {
  const { now, get, post, patch, put, remove } = tools;
  const { content, posts, showcase, faqs, messages } = makeSite(now());

  get('/platform/site/summary', sees, () => ({
    newMessages: messages.filter(({ status }) => status === 'NEW').length,
    pendingApplications: platformSchoolsOf(tools).filter(({ status }) => status === 'PENDING').length,
    published: posts.filter(({ status }) => status === 'PUBLISHED').length,
    drafts: posts.filter(({ status }) => status === 'DRAFT').length,
  }));

  get('/platform/site/content', sees, () => content);
  // Registers one PUT for each block, with that block's own schema. An unknown block therefore has
  // no route at all, and the cast is there because the schemas differ in type.
  for (const [block, schema] of Object.entries(marketingContentSchemas)) {
    put(
      `/platform/site/content/${block}`,
      { ...manages, body: schema as Rules<object, unknown>['body'] },
      ({ body }) => {
        // The block is replaced whole, so a field that was not sent is gone afterwards.
        content[block] = body;
      },
    );
  }

  /** A list of records that are written whole; `make` gives the record, or refuses what was sent. */
  const list = <Item extends { id: string }, Sent>(
    path: string,
    items: Item[],
    body: Rules<Sent, unknown>['body'],
    make: (id: string, sent: Sent) => Item,
  ) => {
    get(path, sees, () => items);
    post<Sent>(path, { ...manages, body }, call => {
      // `make` may refuse, so it runs before the list is touched.
      const added = make(randomUUID(), call.body);
      items.unshift(added);
      return added;
    });
    patch<Sent>(`${path}/:id`, { ...manages, body }, call => {
      const before = find(items, call.params.id);
      // The old id is passed on, and the rest is built from what was sent. A refusal here leaves
      // the old record standing.
      const changed = make(before.id, call.body);
      // The new record takes the old one's place in the list, so editing does not move it.
      items[items.indexOf(before)] = changed;
      return changed;
    });
    remove(`${path}/:id`, manages, ({ params }) => {
      items.splice(items.indexOf(find(items, params.id)), 1);
    });
  };
  list('/platform/site/posts', posts, marketingPostSchema, (id, sent) => {
    // A post may keep its own slug when edited, hence the comparison of ids. A new post comes with
    // a fresh id, so it is checked against all the others.
    if (posts.some(other => other.slug === sent.slug && other.id !== id)) {
      refuse('CONFLICT', 'Another article has this address.');
    }
    return { id, ...sent, updatedAt: now().toISOString() };
  });
  list('/platform/site/showcase', showcase, marketingShowcaseSchema, (id, sent) => ({ id, ...sent }));
  list('/platform/site/faqs', faqs, marketingFaqSchema, (id, sent) => ({ id, ...sent }));

  // Without a status, the archived messages are held back; they appear only when asked for by
  // name.
  get('/platform/site/messages', { ...sees, query: fields('status') }, ({ query }) =>
    messages.filter(({ status }) => (query.status ? status === query.status : status !== 'ARCHIVED')),
  );
  patch(
    '/platform/site/messages/:id',
    { ...manages, body: marketingMessageUpdateSchema },
    ({ params, body }) => change(find(messages, params.id, 'message'), body),
  );
};

export default site;
