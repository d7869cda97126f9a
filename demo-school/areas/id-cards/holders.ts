/*
 * Shows holders and their guardians the current card and lets them apply for a new one or withdraw
 * the wish. The routes for oneself and for a child share viewOf and apply, and differ only in how
 * the holder's id is found. Applications land in the same list the office decides from.
 */
import { randomUUID } from 'node:crypto';
import { idCardApplySchema } from '@/schemas';
import { find, refuse, type Area } from '../../area';
import type { Account } from '../../data/accounts';
import { idCardsOf } from '../../data/idCards';
import { childOf, childrenOf } from '../../data/pupils';

/** The card as its holder and the family see it, and their wish for a new one. */
const holders: Area = school => {
  const { records, now, get, post } = school;
  const books = idCardsOf(school);

  // An account without a person, or a person without a card, still gets the pickup place.
  const viewOf = (holderId: string | null) => {
    const card = holderId && books.cardOf(holderId);
    if (!card) return { card: null, request: null, pickupPlace: books.pickupPlace };
    // Matched by holder rather than by card id, so the view doesn't depend on which card an
    // application names.
    const own = books.applications.filter(application => books.holderIdOf(application) === holderId);
    // Relies on apply adding at the end of the list: the last one is the newest.
    const latest = own.at(-1);
    // Once the new card is in their hands there is nothing more to say about it.
    const isOver = latest?.status === 'APPROVED' && card.status === 'DELIVERED';
    const { status, serial, replacement } = card;
    return {
      card: { ...books.draw(card), status, serial, replacement },
      request: latest && !isOver ? books.describe(latest) : null,
      pickupPlace: books.pickupPlace,
    };
  };

  const apply = (
    holderId: string | null,
    { displayName }: Account,
    as: 'SELF' | 'GUARDIAN',
    body: Pick<(typeof books.applications)[number], 'reason' | 'place' | 'happenedOn' | 'details'>,
  ) => {
    const card = (holderId && books.cardOf(holderId)) || refuse('NOT_FOUND', 'There is no card to replace.');
    if (card.status === 'PENDING') refuse('CONFLICT', 'A new card is waiting to be printed already.');
    // One open application for each card; a declined or withdrawn one doesn't block the next.
    if (books.applications.some(({ cardId, status }) => cardId === card.id && status === 'PENDING'))
      refuse('CONFLICT', 'Somebody has applied for this card already.');
    // The fields after the spread win, so each application starts as PENDING under a fresh id.
    books.applications.push({
      ...body,
      id: randomUUID(),
      cardId: card.id,
      status: 'PENDING',
      createdAt: now().toISOString(),
      requestedBy: { as, name: displayName },
    });
  };

  get('/id-cards/me', ({ account }) => viewOf(account.personId));
  post('/id-cards/me/requests', { body: idCardApplySchema }, ({ account, body }) =>
    apply(account.personId, account, 'SELF', body),
  );

  get('/id-cards/children/:id', ({ account, params }) => viewOf(childOf(records, account, params.id).id));
  post('/id-cards/children/:id/requests', { body: idCardApplySchema }, ({ account, params, body }) =>
    apply(childOf(records, account, params.id).id, account, 'GUARDIAN', body),
  );

  post('/id-cards/requests/:id/withdraw', ({ account, params }) => {
    const application = find(books.applications, params.id, 'application');
    const family = childrenOf(records, account).map(({ id }) => id);
    // Ownership is checked before the status, so an outsider gets the same refusal whether or not
    // it has been decided.
    if (![account.personId, ...family].includes(books.holderIdOf(application)))
      refuse('FORBIDDEN', 'This is somebody else’s application.');
    if (application.status !== 'PENDING') refuse('CONFLICT', 'The office has decided it already.');
    application.status = 'WITHDRAWN';
  });
};

export default holders;
