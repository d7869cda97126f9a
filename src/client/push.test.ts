/*
 * Tests the registering of a phone for push messages, its withdrawal at sign-out, and the opening
 * of a tapped notification's route. The phone is an object that the mocked modules read, while the
 * school is a real local server that records its calls. Modules are loaded afresh for each test,
 * so whatever they keep in memory starts empty and only the fake store can carry something over a
 * restart.
 */
import { createElement } from 'react';
import { act, create, type ReactTestRenderer } from 'react-test-renderer';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { NotificationTap, PushFacility } from '@/device/push';
import { memoryStore, signal, startSchool } from './testSchool';

/**
 * Hoisted so that the mock factories can reach it. Tests change its fields, and the mocks look
 * them up at the time of use.
 */
const phone = vi.hoisted(() => ({
  store: undefined as unknown as ReturnType<typeof memoryStore>,
  push: undefined as PushFacility | undefined,
  navigator: {
    screens: { stale: false } as object | undefined,
    // Holds the latest listener, which a test calls by hand to play a change of navigation.
    onChange: () => {},
    isReady: () => true,
    // One root route whose nested state is `screens`; undefined stands for a navigator that has no
    // screens yet.
    getRootState: () => ({ index: 0, routes: [{ state: phone.navigator.screens }] }),
    addListener: (_event: string, onChange: () => void) => {
      phone.navigator.onChange = onChange;
      return () => {};
    },
  },
  opened: [] as string[],
}));
vi.mock('@/device/store', () => ({
  // A getter, since beforeEach puts a new store in place after this mock has been declared.
  get secureStorage() {
    return phone.store.secureStorage;
  },
}));
vi.mock('@/device/push', () => ({ pushFacility: async () => phone.push }));
vi.mock('expo-router', () => ({
  router: { push: (route: string) => phone.opened.push(route) },
  useNavigationContainerRef: () => phone.navigator,
}));

/**
 * The order in which the phone was asked for things; a test compares the whole list, so an extra
 * step fails it as well.
 */
const steps: string[] = [];
/**
 * A phone on which everything succeeds: leave has not been given yet, may be asked for, and is
 * granted. Tests override single members to make it fail at one point.
 */
const workingPhone = (): PushFacility => ({
  isPhone: true,
  projectId: 'project',
  deviceName: 'Abebe’s phone',
  makeChannel: async id => steps.push(`channel ${id}`),
  getPermission: async () => ({ granted: false, canAskAgain: true }),
  askPermission: async () => {
    steps.push('ask');
    return { granted: true, canAskAgain: true };
  },
  getToken: async () => 'phone-1',
  dismissAll: async () => void steps.push('dismiss all'),
  watchTaps: () => () => {},
});

/**
 * Only the types are imported here; the modules themselves come from beforeEach, after the reset.
 */
let push: typeof import('./push');
let http: typeof import('./http');
let school: Awaited<ReturnType<typeof startSchool>>;
const stored = () => phone.store.items.get('vorl.pushToken');
const devices = () => school.callsTo('POST /notifications/devices').map(call => JSON.parse(call.body));
const forgotten = () =>
  school.callsTo('POST /notifications/devices/forget').map(call => JSON.parse(call.body));

// The order matters: the store and the phone are in place before the modules load, and push, http
// and server are imported after the same reset, so that they share one session and one address.
// The lists are emptied in place because the mocks hold on to the same arrays.
beforeEach(async () => {
  steps.length = phone.opened.length = 0;
  phone.store = memoryStore();
  phone.push = workingPhone();
  vi.resetModules();
  [push, http] = await Promise.all([import('./push'), import('./http')]);
  school = await startSchool({
    'POST /notifications/devices': 204,
    'POST /notifications/devices/forget': 204,
  });
  await (await import('./server')).saveServer(school.address);
  await http.storeSession({ accessToken: 'a', refreshToken: 'r' });
});
afterEach(() => school.close());

describe('registering the phone', () => {
  it('makes the channel, asks, tells the school and remembers', async () => {
    await push.registerForPush();
    expect(steps).toEqual(['channel default', 'ask']);
    expect(devices()).toEqual([{ token: 'phone-1', platform: 'android', name: 'Abebe’s phone' }]);
    expect(stored()).toBe('phone-1');
  });

  // The expected steps show how far each phone gets. One that refused for good still gets its
  // channel but is not asked again; one without a token fails only after the question. In no case
  // does the school hear of it or a token stay stored.
  it.each<[string, Partial<PushFacility> | undefined, string[]]>([
    ['without push messages', undefined, []],
    ['that is an emulator', { isPhone: false }, []],
    ['without a project', { projectId: undefined }, []],
    [
      'whose owner said no for good',
      { getPermission: async () => ({ granted: false, canAskAgain: false }) },
      ['channel default'],
    ],
    ['without a token', { getToken: () => Promise.reject(new Error('offline')) }, ['channel default', 'ask']],
  ])('says nothing of a phone %s', async (_, lack, expectedSteps) => {
    phone.push = lack && { ...workingPhone(), ...lack };
    await push.registerForPush();
    expect(steps).toEqual(expectedSteps);
    expect([devices(), stored()]).toEqual([[], undefined]);
  });

  // 130 characters are cut to 120, and an empty name is left out of the JSON altogether.
  it('sends a short name, or none', async () => {
    phone.push = { ...workingPhone(), deviceName: 'x'.repeat(130) };
    await push.registerForPush();
    phone.push = { ...workingPhone(), deviceName: '' };
    await push.registerForPush();
    expect(devices().map(device => device.name)).toEqual(['x'.repeat(120), undefined]);
  });
});

describe('signing out', () => {
  // The second call finds no stored token, so the school is told once although its first answer
  // was a 500.
  it('takes the registration back, and forgets the token even when the school cannot be told', async () => {
    await push.registerForPush();
    school.routes['POST /notifications/devices/forget'] = 500;
    await push.forgetPush();
    await push.forgetPush();
    expect([forgotten(), stored()]).toEqual([[{ token: 'phone-1' }], undefined]);
  });

  // The school holds back its answer until sign-out has begun. Without the wait for the call to
  // arrive, sign-out could come before there is any registration to take back.
  it('waits for a registration on its way', async () => {
    const answer = signal();
    school.routes['POST /notifications/devices'] = async () => {
      await answer.given;
      return 204;
    };
    void push.registerForPush();
    await vi.waitFor(() => expect(devices()).toHaveLength(1));
    const leaving = push.forgetPush();
    answer.give();
    await leaving;
    expect([forgotten(), stored()]).toEqual([[{ token: 'phone-1' }], undefined]);
  });

  // The question stays open while forgetPush is awaited, so the test would hang if sign-out waited
  // for it.
  it('does not wait for the person’s leave, and sends nothing when it is given later', async () => {
    const leave = signal();
    phone.push = {
      ...workingPhone(),
      askPermission: async () => {
        await leave.given;
        return { granted: true, canAskAgain: true };
      },
    };
    const registering = push.registerForPush();
    await push.forgetPush();
    leave.give();
    await registering;
    expect(school.calls).toHaveLength(0);
  });
});

describe('a tapped notification', () => {
  let screen: ReactTestRenderer | undefined;
  const Root = ({ experience }: { experience?: string }) => {
    push.usePushRouting(experience);
    return null;
  };
  // Later calls update the mounted component, as a change of account does in the running app, so
  // the hook keeps its state between them.
  const show = (experience?: string) =>
    act(async () => {
      const root = createElement(Root, { experience });
      if (screen) screen.update(root);
      else screen = create(root);
    });

  const forget = vi.fn();
  // The tap is reported as soon as somebody watches, like one that started the app. Its id tells
  // one tap from another.
  const tapped = (tap: Omit<NotificationTap, 'id' | 'forget'>, id = 'first') => {
    phone.push = {
      ...workingPhone(),
      watchTaps: onTap => {
        onTap({ ...tap, id, forget });
        return () => {};
      },
    };
  };

  beforeEach(() => {
    vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
    // The renderer announces its retirement at each start.
    vi.spyOn(console, 'error').mockImplementation(() => {});
    screen = undefined;
    forget.mockClear();
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
  });

  // Neither a missing experience nor missing screens may lose the tap: it waits until both are
  // there. Another sign-in afterwards must not open it again.
  it('opens its route once, when somebody has signed in and there are screens to open it on', async () => {
    const { navigator } = phone;
    navigator.screens = undefined;
    tapped({ onButton: false, data: { actionUrl: '/notices/7' } });
    await show();
    await show('staff');
    expect(phone.opened).toEqual([]);
    // Also puts the shared navigator back as the other tests expect it, for beforeEach does not.
    navigator.screens = { stale: false };
    await act(async () => navigator.onChange());
    expect(phone.opened).toEqual(['/notices/7']);
    await show();
    await show('parent');
    expect(phone.opened).toEqual(['/notices/7']);
    expect(forget).toHaveBeenCalledTimes(1);
  });

  // Each round loads the module anew but keeps the store. As 7 is told again after 8, remembering
  // only the latest tap would not be enough.
  it('stays closed when the phone tells an old tap again at a later start, but not a new one', async () => {
    const startBy = async (id: string) => {
      vi.resetModules();
      push = await import('./push');
      screen = undefined;
      tapped({ onButton: false, data: { actionUrl: `/notices/${id}` } }, id);
      await show('staff');
    };
    for (const id of ['7', '8', '7', '8', '9']) await startBy(id);
    expect(phone.opened).toEqual(['/notices/7', '/notices/8', '/notices/9']);
  });

  // Only a plain tap with a text route that begins with a single slash is followed;
  // "//elsewhere.example" would name another host. `forget` stays uncalled for the rest.
  it.each([
    { onButton: true, data: { actionUrl: '/notices/7' } },
    { onButton: false, data: { actionUrl: 'notices/7' } },
    { onButton: false, data: { actionUrl: '//elsewhere.example/notices' } },
    { onButton: false, data: { actionUrl: 7 } },
    { onButton: false, data: null },
  ])('opens nothing and stays: %o', async tap => {
    tapped(tap);
    await show('staff');
    expect(phone.opened).toEqual([]);
    expect(forget).not.toHaveBeenCalled();
  });
});
