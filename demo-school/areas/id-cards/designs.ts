/*
 * Keeps the card designs in the shared card book: listing, adding, editing and previewing them,
 * and choosing a default for each audience. All the routes need the same permission and work on
 * the one designs array, so a change shows in the next read.
 */
import { randomUUID } from 'node:crypto';
import { idCardPreviewSchema, idCardTemplateSchema, idCardTemplateUpdateSchema } from '@/schemas';
import { change, find, type Area } from '../../area';
import { idCardsOf, LOOK } from '../../data/idCards';

/** How the school's cards look. */
const designs: Area = school => {
  const { get, post, patch } = school;
  const books = idCardsOf(school);
  const can = 'id_card:manage';

  get('/id-cards/designs', { can }, () => ({
    school: { primaryColor: LOOK.primary, secondaryColor: LOOK.accent, tagline: LOOK.motto },
    templates: books.designs,
  }));

  post('/id-cards/designs', { can, body: idCardTemplateSchema }, ({ body }) => {
    const id = randomUUID();
    // The id and the flag come after the spread, so the body can't set either of them.
    books.designs.push({ ...body, id, isDefault: false });
    return { id };
  });

  post('/id-cards/designs/preview', { can, body: idCardPreviewSchema }, ({ body }) => {
    const { audience, design, holderId } = body;
    // A named holder decides the sample; otherwise the first card of the audience stands in.
    const sample = books.cards.find(card =>
      holderId ? card.holderId === holderId : card.audience === audience,
    )!;
    return books.facesOf(design, sample);
  });

  const designOf = (id: string) => find(books.designs, id, 'design');

  get('/id-cards/designs/:id', { can }, ({ params }) => designOf(params.id));

  patch('/id-cards/designs/:id', { can, body: idCardTemplateUpdateSchema }, ({ params, body }) => {
    change(designOf(params.id), body);
  });

  post('/id-cards/designs/:id/default', { can }, ({ params }) => {
    const chosen = designOf(params.id);
    for (const design of books.designs) {
      // Designs for another audience keep their flag, so pupils and staff each have a default of
      // their own.
      if (design.audience === chosen.audience) design.isDefault = design === chosen;
    }
  });
};

export default designs;
