import { existsSync } from 'node:fs';
import { afterEach, expect, jest, test } from '@jest/globals';
import { act, cleanup, screen, waitFor } from '@testing-library/react-native';
import { router, type Href } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { PRIVACY_POLICY_VERSION } from '@/domain';
import { navigationFor } from '@/shell/menu';

const mockStore = new Map<string, string>();
jest.mock('expo-secure-store', () => ({
  AFTER_FIRST_UNLOCK: 0,
  getItemAsync: async (key: string) => mockStore.get(key) ?? null,
  setItemAsync: async (key: string, value: string) => void mockStore.set(key, value),
  deleteItemAsync: async (key: string) => void mockStore.delete(key),
}));
// eslint-disable-next-line @typescript-eslint/no-require-imports -- a stand-in is made before the imports run
jest.mock('react-native-reanimated', () => require('react-native-reanimated/mock'));

// What Node brings, in place of the preset's stand-ins.
Object.assign(globalThis, (globalThis as unknown as { ofNode: object }).ofNode);

const SCHOOL = process.env.DEMO_SCHOOL;

async function signIn(name: string) {
  const response = await fetch(`${SCHOOL}/api/v1/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ identifier: `${name}@selam.example`, password: process.env.DEMO_PASSWORD }),
  });
  const { accessToken, refreshToken, school } = await response.json();
  mockStore.clear();
  mockStore.set('vorl.server', SCHOOL!);
  mockStore.set('vorl.welcome', JSON.stringify({ privacy: PRIVACY_POLICY_VERSION, intro: true }));
  mockStore.set('vorl.refreshToken', refreshToken);
  if (school) mockStore.set('vorl.schoolSlug', school.slug);
  const me = await fetch(`${SCHOOL}/api/v1/auth/me`, { headers: { Authorization: `Bearer ${accessToken}` } });
  return me.json();
}

/** Pages that no menu leads to. */
const MORE_PAGES = [
  '/explore',
  '/messages',
  '/messages/new',
  '/notices',
  '/inbox',
  '/me',
  '/notifications',
  '/settings',
  '/settings/security',
  '/settings/notifications',
  '/settings/email',
];

/** Whether the route tree has the page yet. */
const isBuilt = (path: string) =>
  ['(app)', '(app)/(tabs)'].some(group =>
    [`${path}.tsx`, `${path}/index.tsx`].some(file => existsSync(`src/app/${group}${file}`)),
  );

/** Lets a page read what it reads, and draw it. */
const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 120)));

afterEach(cleanup);

test.each(['teacher', 'school.owner', 'parent', 'student', 'tutor', 'platform.super.admin'])(
  '%s opens every page of the menu',
  async name => {
    const { user, isPlatformUser } = await signIn(name);
    const app = renderRouter('./src/app');
    jest.useRealTimers();
    await waitFor(() => expect(screen.queryAllByRole('tab').length).toBeGreaterThan(1), { timeout: 20_000 });

    const places = navigationFor(user.roles, isPlatformUser)
      .flatMap(({ items }) => items.map(({ href }) => href))
      .filter(isBuilt);
    for (const path of new Set([...places, ...MORE_PAGES])) {
      await act(async () => router.push(path as Href));
      await settle();
      expect(app.getPathname()).toBe(path);
      expect(screen.queryByText('Something went wrong. Please try again.')).toBeNull();
      if (router.canGoBack()) await act(async () => router.back());
    }
  },
  120_000,
);
