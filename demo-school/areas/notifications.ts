import { randomUUID } from 'node:crypto';
import { refuse, type Area } from '../area';
import type { Account } from '../data/accounts';
import { ago } from '../data/moments';
import { NOTIFICATIONS } from '../data/notifications';
import { childrenOf } from '../data/pupils';

/** What the school tells people about inside the app. */
const notifications: Area = ({ records, now, get, post }) => {
  const start = now();

  const write = (account: Account) => {
    const child = childrenOf(records, account).at(-1);
    const role = account.roles.find(each => each in NOTIFICATIONS) ?? 'OTHERS';
    return NOTIFICATIONS[role].map(({ when, read, actionUrl, priority = 'NORMAL', ...draft }) => ({
      ...draft,
      id: randomUUID(),
      priority,
      actionUrl: actionUrl?.replace('{child}', child?.id ?? ''),
      createdAt: ago(start, when),
      readAt: read ? ago(start, when) : null,
    }));
  };

  const written = new Map<string, ReturnType<typeof write>>();
  const notificationsOf = (account: Account) => {
    const own = written.get(account.id) ?? write(account);
    written.set(account.id, own);
    return own;
  };
  const unreadOf = (account: Account) => notificationsOf(account).filter(({ readAt }) => !readAt);

  get('/notifications', ({ account, query }) => ({
    items: (query.unreadOnly === 'true' ? unreadOf(account) : notificationsOf(account)).slice(
      0,
      Number(query.take) || 25,
    ),
  }));

  get('/notifications/unread-count', ({ account }) => ({ count: unreadOf(account).length }));

  post('/notifications/read', ({ account, body }) => {
    if (!Array.isArray(body?.ids)) refuse('VALIDATION_FAILED', 'Name the notifications.');
    for (const notification of unreadOf(account)) {
      if (body.ids.includes(notification.id)) notification.readAt = now().toISOString();
    }
    return {};
  });

  post('/notifications/read-all', ({ account }) => {
    for (const notification of unreadOf(account)) notification.readAt = now().toISOString();
    return {};
  });
};

export default notifications;
