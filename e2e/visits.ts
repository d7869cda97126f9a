import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { navigationFor } from '@/shell/menu';
import type { DemoSchool, Person } from '../demo-school/school';

/** How to open a page whose address the app alone doesn't tell. */
export interface Visit {
  /** The name before the "@" of their address. */
  as: string;
  /** The page's address, with real ids in it. */
  at?: (person: Person) => string | Promise<string>;
  /** The pages below begin without it. */
  isAlone?: true;
}

/** By route, as in "/results/cards/[enrollmentId]". It holds for the pages below, too. */
export type Visits = Record<string, Visit>;

/** Development builds alone have it. */
const NOT_BUILT = ['/gallery'];

const filesIn = (folder: string) =>
  readdirSync(join(__dirname, '..', folder), { recursive: true, encoding: 'utf8' }).sort();

/** Every page of the route tree, and whether it is open to people who are not signed in. */
export const PAGES = filesIn('src/app')
  .filter(file => file.endsWith('.tsx') && !/(^|\/)[_+][^/]*$/.test(file))
  .map(file => {
    const words = file.replace(/\.tsx$/, '').split('/');
    const path = words.filter(word => !/^(\(.*\)|index)$/.test(word)).join('/');
    return { route: `/${path}`, isPublic: words[0] !== '(app)' };
  })
  .filter(({ route }) => !NOT_BUILT.includes(route))
  .sort((a, b) => a.route.localeCompare(b.route));

// eslint-disable-next-line @typescript-eslint/no-require-imports -- whatever file an area adds
const load = (file: string): Visits => require(join(__dirname, 'visits', file)).default;
const VISITS: Visits = Object.assign({}, ...filesIn('e2e/visits').map(load));

const isParameter = (word: string) => word.startsWith('[');

/** Whether a path of the menu leads to a route or to one above it. A pupil is "me" in the pages about one child. */
function leadsTo(path: string, route: string) {
  const words = route.split('/');
  return path
    .split('/')
    .every((word, index) => word === words[index] || (word === 'me' && isParameter(words[index] ?? '')));
}

const lengthOf = (path: string) => (path === '/' ? 0 : path.split('/').length - 1);

/** Those who may have a page in their menu, one for each role. */
function peopleOf({ records }: DemoSchool) {
  const ready = records.accounts.filter(account => !account.profileSetupRequired);
  const everything = {
    aiSummaries: true,
    aiMarksScan: true,
    aiSettings: true,
    onlineExams: true,
    streamChoiceOpen: true,
  };
  return [...new Map(ready.reverse().map(account => [account.roles.join(), account])).values()]
    .reverse()
    .map(({ email, roles, isPlatformUser }) => ({
      name: email.split('@')[0],
      places: navigationFor(roles, isPlatformUser, everything).flatMap(({ items }) =>
        items.map(({ href }) => href),
      ),
    }));
}

/** Who opens a page, and from which address on: the menu that comes nearest to it decides, unless its area does. */
function beginningOf(route: string, school: DemoSchool): Visit & { known: number } {
  const [own] = Object.keys(VISITS)
    .filter(key => key === route || (!VISITS[key].isAlone && route.startsWith(`${key}/`)))
    .sort((a, b) => b.length - a.length);
  if (own) return { ...VISITS[own], known: VISITS[own].at ? lengthOf(own) : 0 };
  const [nearest] = peopleOf(school)
    .flatMap(({ name, places }) => places.map(place => ({ as: name, place, known: lengthOf(place) })))
    .filter(({ place }) => place === '/' || leadsTo(place, route))
    .sort((a, b) => b.known - a.known);
  return { as: nearest.as, known: nearest.known, at: () => (nearest.place === '/' ? '' : nearest.place) };
}

/** The first of the school's records below a path. */
async function firstIdBelow(path: string, person: Person): Promise<string> {
  const answer = await person.get(path).catch(() => null);
  const lists = [answer, ...Object.values(answer ?? {})].filter(Array.isArray);
  const id = lists[0]?.[0]?.id;
  if (!id) throw new Error(`Nobody knows an id to stand after ${path}: name one in e2e/visits/.`);
  return id;
}

/** Who opens a page; nobody, where it is open to people who are not signed in. */
export const visitorOf = ({ route, isPublic }: (typeof PAGES)[number], school: DemoSchool) =>
  isPublic ? VISITS[route]?.as : beginningOf(route, school).as;

/** The address of a page, with real ids in it. */
export async function addressOf(
  route: string,
  person: Person | undefined,
  school: DemoSchool,
): Promise<string> {
  if (!person) return route;
  const { at, known } = beginningOf(route, school);
  let path = at ? await at(person) : '';
  const rest = route.split('/').slice(known + 1);
  if (rest.length) path = path.split('?')[0];
  for (const word of rest) path += `/${isParameter(word) ? await firstIdBelow(path, person) : word}`;
  return path || '/';
}
