/*
 * Runs the office side of the cards: counting and listing them, drawing them for print, moving
 * them from status to status, and deciding applications for new ones. Routes look cards up by id
 * in the shared card book and change them in place, or hand them to its replace method. Approving
 * an application touches three things in turn: the card, the application and, where there is a
 * fee, the pupil's bill.
 */
import {
  idCardApproveSchema,
  idCardDeclineSchema,
  idCardIdsSchema,
  idCardLostSchema,
  idCardQuerySchema,
  idCardRenderSchema,
  idCardRequestQuerySchema,
  idCardSettingsSchema,
  idCardStatusSchema,
} from '@/schemas';
import { find, matches, pageOf, refuse, type Area } from '../../area';
import { feesOf } from '../../data/fees';
import { idCardsOf } from '../../data/idCards';
import { daysAfter } from '../../data/moments';
import { activeYear } from '../../data/years';

/** The desk that prints the cards, hands them out and replaces them. */
const desk: Area = school => {
  const { records, now, get, post, put } = school;
  const books = idCardsOf(school);
  // Keeps the order of the ids and looks up the whole list before a caller changes the first card.
  const cardsWith = (ids: readonly string[]) => {
    const cards = books.cards;
    return ids.map(id => find(cards, id, 'card'));
  };

  get('/id-cards/summary', { can: 'id_card:view' }, () => {
    // REPLACEMENT is a part of PENDING, not a status beside it: with five cards pending, two of
    // them for lost ones, the counts are 5 and 2, so adding up all four would count two cards
    // twice. Despite its name, waiting holds the audience's cards in every status.
    const count = (audience: string) => {
      const waiting = books.cards.filter(card => card.audience === audience);
      const those = (status: string) => waiting.filter(card => card.status === status).length;
      return {
        PENDING: those('PENDING'),
        READY: those('READY'),
        DELIVERED: those('DELIVERED'),
        REPLACEMENT: waiting.filter(card => card.status === 'PENDING' && card.replacement === 'LOST').length,
      };
    };
    return { STUDENT: count('STUDENT'), STAFF: count('STAFF'), pickupPlace: books.pickupPlace };
  });

  get('/id-cards', { can: 'id_card:view', query: idCardQuerySchema }, ({ query }) => {
    const { audience, status, q, gradeLevelId, sectionId } = query;
    // Only pupils are in this map, so a staff card drops out as soon as a grade or section is
    // asked for.
    const places = new Map(records.pupils.map(pupil => [pupil.id, pupil]));
    const rows = books.cards
      .filter(card => card.audience === audience)
      .filter(({ holderId }) => {
        const pupil = places.get(holderId);
        return (
          (!gradeLevelId || pupil?.gradeId === gradeLevelId) && (!sectionId || pupil?.sectionId === sectionId)
        );
      })
      .map(card => ({
        id: card.id,
        ...books.holderOf(card),
        replacement: card.replacement,
        status: card.status,
      }))
      .filter(card => {
        // NO_PHOTO and REPLACEMENT are filters rather than card statuses, so they are dealt with
        // before the plain comparison. The photo flag comes from holderOf, which is why this
        // filter follows the mapping.
        if (status === 'NO_PHOTO') return !card.hasPhoto;
        if (status === 'REPLACEMENT') return card.status === 'PENDING' && card.replacement === 'LOST';
        return !status || card.status === status;
      })
      .filter(({ name, number, detail }) => matches(q, name, number, detail));
    return pageOf(rows, query);
  });

  post('/id-cards/render', { can: 'id_card:view', body: idCardRenderSchema }, ({ body }) => ({
    items: cardsWith(body.ids).map(card => books.draw(card)),
  }));

  post('/id-cards/status', { can: 'id_card:update', body: idCardStatusSchema }, ({ body }) => {
    // Lost and renewed cards are finished and stay as they are. With one card PENDING, one READY
    // and one LOST, a move to READY changes only the first and answers updated 1, notified 1.
    const moved = cardsWith(body.ids).filter(
      ({ status }) => status !== body.status && status !== 'LOST' && status !== 'RENEWED',
    );
    for (const card of moved) card.status = body.status;
    return { updated: moved.length, notified: body.status === 'READY' ? moved.length : 0 };
  });

  post('/id-cards/renew', { can: 'id_card:update', body: idCardIdsSchema }, ({ body }) => {
    for (const card of cardsWith(body.ids)) books.replace(card, 'RENEWED');
  });

  post('/id-cards/:id/lost', { can: 'id_card:update', body: idCardLostSchema }, ({ params }) => {
    books.replace(cardsWith([params.id])[0], 'LOST');
  });

  put('/id-cards/settings', { can: 'id_card:update', body: idCardSettingsSchema }, ({ body }) => {
    books.pickupPlace = body.pickupPlace;
  });

  get('/id-cards/requests', { can: 'id_card:view', query: idCardRequestQuerySchema }, ({ query }) => ({
    items: books.applications
      .filter(({ status }) => !query.status || status === query.status)
      .map(application => books.describe(application)),
  }));

  // Both decisions go through here, so an application can be approved or declined only once.
  const pending = (id: string) => {
    const application = find(books.applications, id, 'application');
    if (application.status !== 'PENDING')
      refuse('CONFLICT', 'Somebody has decided this application already.');
    return application;
  };

  post(
    '/id-cards/requests/:id/approve',
    { can: 'id_card:update', body: idCardApproveSchema },
    ({ params, body }) => {
      const application = pending(params.id);
      const [card] = cardsWith([application.cardId]);
      // A damaged card is retired as RENEWED; every other reason retires it as LOST.
      books.replace(card, application.reason === 'DAMAGED' ? 'RENEWED' : 'LOST');
      // The decision is stored before the billing, so it stands even when there is no year to bill
      // in.
      Object.assign(application, { status: 'APPROVED', decisionNote: body.note, fee: body.fee });
      if (!body.fee) return {};
      const [yearId, today] = [activeYear(records)?.id, daysAfter(now(), 0)];
      // Between two school years there is no book to bill it in.
      if (!yearId) return { feeBilled: false };
      // The fee goes in as one payment due in 14 days. The amount is in hundredths, and rounding
      // matters: 19.99 times 100 comes to slightly under 1999 in floating point.
      feesOf(school).bill({
        ...{ pupilId: card.holderId, yearId, termId: null, issueDate: today, category: 'OTHER' },
        periods: [
          {
            label: 'Replacement ID card',
            plan: 'ONCE',
            dueDate: daysAfter(today, 14),
            amount: Math.round(Number(body.fee) * 100),
          },
        ],
      });
      return { feeBilled: true };
    },
  );

  post(
    '/id-cards/requests/:id/decline',
    { can: 'id_card:update', body: idCardDeclineSchema },
    ({ params, body }) => {
      Object.assign(pending(params.id), { status: 'DECLINED', decisionNote: body.note });
    },
  );
};

export default desk;
