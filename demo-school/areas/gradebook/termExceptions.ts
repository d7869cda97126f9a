/*
 * Lists, grants and revokes the exceptions that let a named account work in a locked term. All
 * three routes share the granted list from termExceptionsOf, whose isActive decides which entries
 * still count.
 */
import { randomUUID } from 'node:crypto';
import { grantTermExceptionSchema } from '@/schemas';
import { fields, find, refuse, type Area } from '../../area';
import { termExceptionsOf } from '../../data/termExceptions';
import { termOf } from '../../data/years';

/**
 * A day in milliseconds, 86,400,000, to match the difference of two getTime values.
 */
const DAY = 24 * 60 * 60_000;

/** Who may still correct marks of a locked term. */
const termExceptions: Area = school => {
  const { records, now, get, post } = school;
  const { granted, isActive } = termExceptionsOf(school);
  const nameOf = (id: string) => records.accounts.find(account => account.id === id)?.displayName ?? null;

  get(
    '/gradebook/term-exceptions',
    { query: fields('termId', 'activeOnly'), can: 'academic:manage' },
    ({ query }) => ({
      items: granted
        .filter(({ termId }) => !query.termId || termId === query.termId)
        .filter(exception => query.activeOnly !== 'true' || isActive(exception))
        .map(exception => ({
          ...exception,
          userName: nameOf(exception.userId),
          grantedByName: nameOf(exception.grantedById),
          isActive: isActive(exception),
        })),
    }),
  );

  post(
    '/gradebook/term-exceptions',
    { can: 'academic:manage', body: grantTermExceptionSchema, reason: true },
    ({ account, body }) => {
      const { termId, userId, reason, expiresAt } = body;
      if (!termOf(records, termId).isLocked)
        refuse('CONFLICT', 'This term is open: nobody needs an exception.');
      const left = new Date(expiresAt).getTime() - now().getTime();
      // The end must lie ahead and at most 30 days off: exactly 30 days passes, one millisecond
      // more is refused.
      if (left <= 0 || left > 30 * DAY) {
        refuse('VALIDATION_FAILED', 'An exception lasts thirty days at most.');
      }
      // Goes to the front, so the list runs from the newest grant to the oldest.
      granted.unshift({
        id: randomUUID(),
        termId,
        userId: find(records.accounts, userId, 'person').id,
        reason,
        grantedById: account.id,
        usedCount: 0,
        revokedAt: null,
        expiresAt,
      });
    },
  );

  post('/gradebook/term-exceptions/:id/revoke', { can: 'academic:manage', reason: true }, ({ params }) => {
    // Stamps the entry instead of removing it, so who had the exception and how often it was used
    // stay on record.
    find(granted, params.id, 'exception').revokedAt = now().toISOString();
  });
};

export default termExceptions;
