/*
 * Serves the same three routes under two paths: reading, changing and previewing a report card
 * design. Designs are kept by school id in chosen, and designOf gives the one that applies. The
 * loop registers both sets, so they differ only in path and permission.
 */
import { reportCardDesignSchema } from '@/schemas';
import type { Area } from '../area';
import { drawCard } from '../data/printedCard';
import { reportCardDesignsOf } from '../data/reportCardDesigns';
import { SAMPLE_CARD } from '../data/sampleCard';

/** The look of report cards, which a school chooses for itself and the service may choose for it. */
const reportCardDesigns: Area = school => {
  const { records, get, put, post } = school;
  const { chosen, designOf } = reportCardDesignsOf(school);

  const places = [
    { path: '/report-cards/design', see: 'document:view', change: 'document:manage' },
    {
      path: '/platform/schools/:id/report-card-design',
      see: 'platform:view',
      change: ['platform:manage', 'FULL'],
    },
  ] as const;
  for (const { path, see, change } of places) {
    // The school's own path has no id, so params.id is undefined and the default fills in its own.
    const describe = (id = records.school.id) => ({ design: designOf(id), chosen: chosen.has(id) });

    get(path, { can: see }, ({ params }) => describe(params.id));
    put(path, { can: change, body: reportCardDesignSchema }, ({ params, body }) => {
      chosen.set(params.id ?? records.school.id, body);
      return describe(params.id);
    });
    post(`${path}/preview`, { can: see, body: reportCardDesignSchema }, async ({ params, body, ask }) => {
      // Only the platform path looks up a name; without one, this school's name is printed.
      // Previewing stores nothing.
      const other = params.id && (await ask<{ name?: string }>(`/platform/schools/${params.id}`));
      const name = (other && other.name) || records.school.name;
      return { html: drawCard({ ...SAMPLE_CARD, school: { name } }, true, body) };
    });
  }
};

export default reportCardDesigns;
