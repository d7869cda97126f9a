/*
 * Connects the website's domain routes to the functions of domainsOf, which do the work; the
 * handlers merely pass on the id or the hostname.
 */
import { addDomainSchema } from '@/schemas';
import type { Area } from '../../area';
import { domainsOf } from '../../data/domains';
import { platformSchoolsOf } from '../../data/platformSchools';

/** The addresses at which the website answers. */
const domains: Area = school => {
  const { get, post, remove } = school;
  // The domain function remove is renamed to forget because remove already names the function that
  // registers routes.
  const { list, add, check, makePrimary, remove: forget } = domainsOf(school, platformSchoolsOf(school)[0]);
  // Shared by the two steps that ask for a reason.
  const step = { can: 'cms:update', reason: true } as const;

  get('/cms/domains', { can: 'cms:view' }, list);
  post('/cms/domains', { can: 'cms:update', body: addDomainSchema }, ({ body }) => add(body.hostname, false));
  post('/cms/domains/:id/check', { can: 'cms:update' }, ({ params }) => check(params.id));
  post('/cms/domains/:id/primary', step, ({ params }) => makePrimary(params.id));
  remove('/cms/domains/:id', step, ({ params }) => forget(params.id));
};

export default domains;
