/*
 * Tests which child ForChild settles on, how useChildTitle words the title and how classLabel
 * joins grade and section. The mocks read the shared school object, so a test sets school.children
 * first and then calls open(), which sets the route and renders under real language and query
 * providers. What open() returns reads the drawn text and fetches the list again.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { createElement } from 'react';
import { act, create } from 'react-test-renderer';
import { beforeEach, expect, test, vi } from 'vitest';
import { I18nProvider } from '@/i18n/app';
import { classLabel, useChildTitle, type ChildContext } from './child';
import { ForChild } from './ForChild';

const ABEBA = { id: 'a', firstName: 'Abeba' };
const SOLOMON = { id: 's', firstName: 'Solomon' };

/**
 * Vitest lifts vi.mock above the imports, so an object that the factories use has to be hoisted
 * with them.
 */
const school = vi.hoisted(() => ({
  route: undefined as string | undefined,
  // Looked up at the time of each call, so a test can swap it between two reads of an open page.
  children: async (): Promise<unknown> => null,
}));
vi.mock('expo-router', () => ({
  Stack: { Screen: () => null },
  useLocalSearchParams: () => ({ studentId: school.route }),
}));
vi.mock('@/client/endpoints/app', () => ({ portal: { children: () => school.children() } }));
// A bare string in place of the view lets toJSON() be compared with plain text.
vi.mock('@/ui/StateView', () => ({
  StateView: ({ loading, title }: { loading?: boolean; title?: string }) => (loading ? 'loading' : title),
}));
// The expected titles are English, so the language is pinned.
vi.mock('@/device/languages', () => ({ deviceLanguage: () => 'en' }));
vi.mock('@/device/store', () => ({ secureStorage: { get: async () => null } }));

const Results = ({ id, context }: { id: string; context: ChildContext }) =>
  `${id}: ${useChildTitle(context, 'results')}`;

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
});

/** Opens a page about the child that the route names. */
async function open(route?: string) {
  school.route = route;
  // A fresh client keeps one test's list from the next, and without retries a failure shows at
  // once.
  const cache = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const props = {
    children: (id: string, context: ChildContext) => createElement(Results, { id, context }),
  };
  let drawn: ReturnType<typeof create>;
  await act(async () => {
    drawn = create(
      createElement(
        I18nProvider,
        null,
        createElement(QueryClientProvider, { client: cache }, createElement(ForChild, props)),
      ),
    );
  });
  // Gives the query's promises 20 ms to resolve, inside act so that React applies the updates they
  // cause.
  const settle = () => act(() => new Promise<void>(resolve => setTimeout(resolve, 20)));
  await settle();
  return {
    text: () => drawn.toJSON(),
    readAgain: async () => {
      await act(() => cache.invalidateQueries());
      await settle();
    },
  };
}

const NOBODY = 'Your children';

// "me" and no route both take the first child. An unknown id is kept and gets the plain title,
// even with an empty list.
test.each([
  ['me', 'GUARDIAN', [ABEBA, SOLOMON], 'a: Abeba’s results'],
  [undefined, 'GUARDIAN', [ABEBA, SOLOMON], 'a: Abeba’s results'],
  ['s', 'GUARDIAN', [ABEBA, SOLOMON], 's: Solomon’s results'],
  ['other', 'GUARDIAN', [ABEBA, SOLOMON], 'other: Results'],
  ['me', 'STUDENT', [SOLOMON], 's: My results'],
  ['other', 'GUARDIAN', [], 'other: Results'],
  ['me', 'GUARDIAN', [], NOBODY],
])('the route "%s" of a %s with the children %j', async (route, role, children, expected) => {
  school.children = async () => ({ role, children });
  expect((await open(route)).text()).toBe(expected);
});

test('a failed list is told, but never takes away a page that is open', async () => {
  // The first failure has no data to fall back on and shows the error. The last one leaves the
  // earlier list in the cache, so the page stays.
  const fail = () => Promise.reject(new Error());
  school.children = fail;
  const page = await open('s');
  expect(page.text()).toBe('Something went wrong. Please try again.');
  school.children = async () => ({ role: 'GUARDIAN', children: [SOLOMON] });
  await page.readAgain();
  expect(page.text()).toBe('s: Solomon’s results');
  school.children = fail;
  await page.readAgain();
  expect(page.text()).toBe('s: Solomon’s results');
});

// "Grade 9A" starts with "Grade 9" and stands alone; "9A" does not, so the grade goes before it.
test.each([
  ['9A', 'Grade 9 9A · 2019 E.C.'],
  ['Grade 9A', 'Grade 9A · 2019 E.C.'],
  [null, 'Grade 9 · 2019 E.C.'],
])('the class label with the section %s', (name, expected) => {
  const enrolment = { gradeLevel: { name: 'Grade 9' }, academicYear: { label: '2019 E.C.' } };
  expect(classLabel({ ...enrolment, section: name ? { name } : null })).toBe(expected);
});
