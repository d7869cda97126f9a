/*
 * Lists the messages sent through the website and records how far each has been handled by
 * changing its status.
 */
import { handleContactMessageSchema } from '@/schemas';
import { fields, find, type Area } from '../../area';
import { websiteOf } from '../../data/website';

/** What people send through the website. */
const messages: Area = school => {
  const { messages } = websiteOf(school);

  // The status filter narrows the items but not unread, which counts the NEW ones among all
  // messages.
  school.get('/cms/messages', { can: 'cms:view', query: fields('status') }, ({ query }) => ({
    items: messages.filter(({ status }) => !query.status || status === query.status),
    unread: messages.filter(({ status }) => status === 'NEW').length,
  }));

  school.patch(
    '/cms/messages/:id',
    { can: 'cms:update', body: handleContactMessageSchema },
    ({ params, body }) => {
      find(messages, params.id, 'message').status = body.status;
    },
  );
};

export default messages;
