import type { Form } from '@/client/adapter';
import type { Syllabus } from '@/client/endpoints/learning';

type Order = Form<'reorderCurriculum'>;
type Content = Pick<Syllabus, 'units' | 'resources'>;

/** One place nearer to the beginning, or to the end. */
export type Step = -1 | 1;

/** The materials of a chapter; without one, those for the whole subject. */
export const materialsOf = ({ resources }: Pick<Syllabus, 'resources'>, unitId: string | null) =>
  resources.filter(material => material.unitId === unitId);

function moved(ids: readonly string[], id: string, step: Step): string[] {
  const place = ids.indexOf(id);
  const others = ids.filter(other => other !== id);
  return place < 0 ? others : [...others.slice(0, place + step), id, ...others.slice(place + step)];
}

/** The school takes the whole order at once: the materials for the whole subject first, then chapter by chapter. */
const orderOf = (units: string[], content: Content, inGroup = (ids: string[]) => ids): Order => ({
  units,
  resources: [null, ...units].flatMap(unitId =>
    inGroup(materialsOf(content, unitId).map(({ id }) => id)).map(id => ({ id, unitId })),
  ),
});

const chaptersOf = ({ units }: Content) => units.map(({ id }) => id);

export const withChapterMoved = (content: Content, id: string, step: Step): Order =>
  orderOf(moved(chaptersOf(content), id, step), content);

export const withMaterialMoved = (content: Content, id: string, step: Step): Order =>
  orderOf(chaptersOf(content), content, ids => (ids.includes(id) ? moved(ids, id, step) : ids));
