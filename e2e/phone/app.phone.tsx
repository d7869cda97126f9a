import { existsSync } from 'node:fs';
import { afterEach, beforeAll, expect, jest, test } from '@jest/globals';
import { act, cleanup, configure, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router, type Href } from 'expo-router';
import { Image } from 'expo-image';
import { Alert } from 'react-native';
import { renderRouter } from 'expo-router/testing-library';
import { PRIVACY_POLICY_VERSION } from '@/domain';
import { navigationFor } from '@/shell/menu';
import { trackingCodeOf } from '../../demo-school/data/applications';

const mockStore = new Map<string, string>();
jest.mock('expo-secure-store', () => ({
  AFTER_FIRST_UNLOCK: 0,
  getItemAsync: async (key: string) => mockStore.get(key) ?? null,
  setItemAsync: async (key: string, value: string) => void mockStore.set(key, value),
  deleteItemAsync: async (key: string) => void mockStore.delete(key),
}));

// The preset is the shared development app, which takes no push messages.
jest.mock('expo', () => ({ ...jest.requireActual<object>('expo'), isRunningInExpoGo: () => false }));
/** What the app has left on the phone of the person who uses it. */
const mockLeft = new Set<string>();
const mockInUse = 'cache/ImagePicker';
jest.mock('expo-file-system', () => ({
  Paths: { cache: 'cache' },
  Directory: class {
    path: string;
    constructor(...parts: string[]) {
      this.path = parts.join('/');
    }
    get exists() {
      return mockLeft.has(this.path);
    }
    delete() {
      if (this.path === mockInUse || !mockLeft.delete(this.path)) throw new Error(`${this.path} stays.`);
    }
  },
}));

/** Where the last tapped notification leads, until the app has told the phone to forget it. */
let mockTapped: string | undefined;
let mockFollowed = 0;
jest.mock('expo-notifications', () => ({
  DEFAULT_ACTION_IDENTIFIER: 'tap',
  setNotificationHandler: () => {},
  getLastNotificationResponse: () =>
    mockTapped && {
      actionIdentifier: 'tap',
      notification: {
        date: mockFollowed,
        // Each takes the place of the one before, and so its identifier.
        request: { identifier: 'message', content: { data: { actionUrl: mockTapped } } },
      },
    },
  clearLastNotificationResponse: () => {
    mockTapped = undefined;
    mockFollowed += 1;
  },
  dismissAllNotificationsAsync: async () => void mockLeft.delete('notifications'),
  addNotificationResponseReceivedListener: () => ({ remove: () => {} }),
}));

// Pages from the school have a test of their own.
jest.mock('react-native-webview/lib/NativeRNCWebViewModule', () => ({ __esModule: true, default: {} }));

// eslint-disable-next-line @typescript-eslint/no-require-imports -- a stand-in is made before the imports run
jest.mock('react-native-reanimated', () => require('react-native-reanimated/mock'));

// What Node brings, in place of the preset's stand-ins.
Object.assign(globalThis, (globalThis as unknown as { ofNode: object }).ofNode);

const SCHOOL = process.env.DEMO_SCHOOL!;
const PASSWORD = process.env.DEMO_PASSWORD!;

/** A phone on which the app has been used before, by nobody who is still signed in. */
function knownPhone() {
  mockStore.clear();
  mockStore.set('vorl.server', SCHOOL);
  mockStore.set('vorl.welcome', JSON.stringify({ privacy: PRIVACY_POLICY_VERSION, intro: true }));
}

/** The phone of somebody who has signed in before. Gives their account. */
async function phoneOf(name: string) {
  const response = await fetch(`${SCHOOL}/api/v1/auth/login`, {
    method: 'POST',
    body: JSON.stringify({ identifier: `${name}@selam.example`, password: PASSWORD }),
  });
  const { accessToken, refreshToken, school } = await response.json();
  knownPhone();
  mockStore.set('vorl.refreshToken', refreshToken);
  if (school) mockStore.set('vorl.schoolSlug', school.slug);
  const me = await fetch(`${SCHOOL}/api/v1/auth/me`, { headers: { Authorization: `Bearer ${accessToken}` } });
  return me.json();
}

function startApp() {
  const app = renderRouter('./src/app');
  jest.useRealTimers();
  const arriveAt = (path: string) => waitFor(() => expect(app.getPathname()).toBe(path));
  return { ...app, arriveAt };
}

const fillIn = (texts: Record<string, string>) =>
  Object.entries(texts).forEach(([label, text]) => fireEvent.changeText(screen.getByLabelText(label), text));
/** Types as some keyboards of Android do: where the app has changed their text, they add the whole word again. */
async function type(label: string, word: string) {
  for (let end = 1; end <= word.length; end++) {
    const field = screen.getByLabelText(label);
    const changed = field.props.value === word.slice(0, end - 1) ? '' : field.props.value;
    await act(async () => void fireEvent.changeText(field, changed + word.slice(0, end)));
  }
}
/** A finger; where it comes down does not matter here. */
const touch = { nativeEvent: {} };
const press = (name: string) =>
  act(async () => void fireEvent.press(screen.getByRole('button', { name }), touch));

/** Lets a page read what it reads, and draw it. */
const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 120)));

async function openAll(app: ReturnType<typeof startApp>, paths: Iterable<string>) {
  for (const path of paths) {
    await act(async () => router.push(path as Href));
    await settle();
    // The operators' overview is their home.
    expect(app.getPathname()).toBe(path === '/platform' ? '/' : path);
    expect(screen.queryByText('Something went wrong. Please try again.')).toBeNull();
    if (router.canGoBack()) await act(async () => router.back());
  }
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

const PUBLIC_PAGES = [
  '/privacy',
  '/practice',
  '/forgot-password',
  '/reset-password',
  '/accept-invitation',
  '/register',
];

/** Whether the route tree has the page yet. */
const isBuilt = (path: string) =>
  ['(app)', '(app)/(tabs)'].some(group =>
    [`${path}.tsx`, `${path}/index.tsx`].some(file => existsSync(`src/app/${group}${file}`)),
  );

// A computer on which others build too is slow at times.
configure({ asyncUtilTimeout: 60_000 });
// Pages read and draw whenever they like, as on a phone, and not only while a step of a test runs.
beforeAll(() => void Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false }));
afterEach(cleanup);

test.each(['teacher', 'school.owner', 'parent', 'student', 'tutor', 'family', 'platform.super.admin'])(
  '%s opens every page of the menu',
  async name => {
    const { user, isPlatformUser } = await phoneOf(name);
    const app = startApp();
    await waitFor(() => expect(screen.queryAllByRole('tab').length).toBeGreaterThan(1));
    const places = navigationFor(user.roles, isPlatformUser)
      .flatMap(({ items }) => items.map(({ href }) => href))
      .filter(isBuilt);
    await openAll(app, new Set([...places, ...MORE_PAGES]));
  },
);

test('the ways back lead to where somebody came from', async () => {
  await phoneOf('parent');
  const app = startApp();
  await waitFor(() => expect(screen.queryAllByRole('tab').length).toBeGreaterThan(1));
  await act(async () => router.push('/no/such/page' as Href));
  await waitFor(() => screen.getByText('Go home'));
  await press('Go home');
  await app.arriveAt('/');
  expect(router.canGoBack()).toBe(false);

  // From a child's page to all notices, which are a tab.
  for (const path of ['/portal/1', '/notices']) await act(async () => router.push(path as Href));
  await app.arriveAt('/notices');
  await act(async () => router.back());
  await app.arriveAt('/portal/1');
});

test('another link from an e-mail begins afresh on the page that is open', async () => {
  knownPhone();
  const app = startApp();
  await app.arriveAt('/sign-in');
  for (const page of ['/reset-password', '/accept-invitation']) {
    await act(async () => router.navigate(page as Href));
    await waitFor(() => screen.getByRole('button', { name: 'Continue' }));
    await act(async () => router.navigate(`${page}?token=unknown` as Href));
    await waitFor(() => expect(screen.queryByRole('button', { name: 'Continue' })).toBeNull());
  }
});

test('a new phone asks for consent, introduces the app and opens the pages for everybody', async () => {
  knownPhone();
  mockStore.delete('vorl.welcome');
  const app = startApp();
  await waitFor(() => screen.getByText('Agree and continue'));
  await press('Agree and continue');
  await act(async () => void fireEvent.press(screen.getByText('Skip'), touch));
  await app.arriveAt('/sign-in');
  await openAll(app, PUBLIC_PAGES);
});

test('signing out takes the person’s notifications, photos and papers off the phone', async () => {
  await phoneOf('parent');
  ['notifications', mockInUse, 'cache/Print', 'cache/http-cache'].forEach(left => mockLeft.add(left));
  const pictures = [
    jest.spyOn(Image, 'clearMemoryCache').mockResolvedValue(true),
    jest.spyOn(Image, 'clearDiskCache').mockResolvedValue(true),
  ];
  const app = startApp();
  await waitFor(() => expect(screen.queryAllByRole('tab').length).toBeGreaterThan(1));
  await act(async () => router.push('/me'));
  expect(mockLeft.size).toBe(4);
  const question = jest.spyOn(Alert, 'alert').mockImplementation((_title, _message, answers) => {
    // Once it has been read. A timer may go off a little early.
    setTimeout(answers!.at(-1)!.onPress!, 700);
  });
  await press('Sign out');
  question.mockRestore();
  await app.arriveAt('/sign-in');
  await waitFor(() => expect([...mockLeft]).toEqual([mockInUse]));
  for (const cleared of pictures) expect(cleared).toHaveBeenCalled();
});

test('a tapped notification opens its page above the home page', async () => {
  await phoneOf('teacher');
  mockTapped = '/notifications';
  const app = startApp();
  await app.arriveAt('/notifications');
  expect(mockTapped).toBeUndefined();
  await act(async () => router.back());
  expect(app.getPathname()).toBe('/');
});

test('a tapped notification waits for the sign-in', async () => {
  knownPhone();
  mockTapped = '/notifications';
  const app = startApp();
  await app.arriveAt('/sign-in');
  fillIn({ 'Email, phone or student number': 'teacher@selam.example', Password: PASSWORD });
  await press('Sign in');
  await app.arriveAt('/notifications');
});

test('a tapped notification waits until the profile is complete', async () => {
  await phoneOf('new.parent');
  mockTapped = '/notifications';
  const app = startApp();
  await app.arriveAt('/profile-setup');
  await waitFor(() => screen.getByLabelText('Their full name'));
  fillIn({
    'Their full name': 'Alemu Bekele',
    'Their phone number': '0911223344',
    'Who they are to you': 'Husband',
  });
  await press('Save and continue');
  await app.arriveAt('/notifications');
});

test('a family types its tracking code in small letters, and the school finds the application', async () => {
  knownPhone();
  const app = startApp();
  await app.arriveAt('/sign-in');
  await act(async () => router.push('/apply/selam/track'));
  await waitFor(() => screen.getByLabelText('Tracking code'));
  const code = trackingCodeOf(0).toLowerCase();
  await type('Tracking code', code);
  expect(screen.getByLabelText('Tracking code').props.value).toBe(code);
  await press('Look it up');
  await waitFor(() => screen.getByText(/^Application number/));
});
