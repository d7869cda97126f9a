import { router, useNavigationContainerRef, type Href } from 'expo-router';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { pushFacility, type NotificationTap } from '@/device/push';
import { isAppRoute } from '@/device/safeLink';
import { secureStorage } from '@/device/store';
import { forgetAfterSession } from './forgetting';
import { api, authHeaders } from './http';
import { patiently } from './patiently';

const STORED_TOKEN = 'vorl.pushToken';
const STORED_FOLLOWED = 'vorl.followedTaps';
const LONGEST_NAME = 120;
const MOST_FOLLOWED = 20;

forgetAfterSession(async () => (await pushFacility())?.dismissAll());

/** Counts the registrations, so that one that waits for the person's leave stops when it is out of date. */
let latest = 0;
/** The phone on its way to the server. */
let posting: Promise<void> | undefined;

async function postDevice(token: string, deviceName?: string | null) {
  const name = deviceName?.slice(0, LONGEST_NAME) || undefined;
  await api.post('/notifications/devices', { token, platform: 'android', name });
  await secureStorage.set(STORED_TOKEN, token);
}

/** Has this phone told of the signed-in account's news. Nobody waits for it, and it never fails. */
export async function registerForPush(): Promise<void> {
  const mine = ++latest;
  try {
    const push = await pushFacility();
    if (!push?.isPhone || !push.projectId) return;
    await push.makeChannel('default', 'Vorl Rured');
    let permission = await push.getPermission();
    if (!permission.granted && permission.canAskAgain) permission = await push.askPermission();
    if (!permission.granted) return;
    const token = await push.getToken(push.projectId);
    if (mine !== latest || !authHeaders().Authorization) return;
    posting = postDevice(token, push.deviceName);
    await posting;
  } catch {
    // The next start tries again.
  }
}

/** Before signing out, while the account's tokens still count: the phone hears no more of it. Never fails. */
export async function forgetPush(): Promise<void> {
  latest += 1;
  try {
    await patiently(posting);
    const token = await secureStorage.get(STORED_TOKEN);
    if (!token) return;
    await secureStorage.remove(STORED_TOKEN);
    await patiently(api.post('/notifications/devices/forget', { token }));
  } catch {
    // Signing out goes on.
  }
}

/** The app's route that a tapped notification names. */
const routeOf = ({ onButton, data }: NotificationTap): string | undefined =>
  !onButton && isAppRoute(data?.actionUrl) ? data.actionUrl : undefined;

/** The notifications that were followed, the latest first. */
let followed: Promise<string[]> | undefined;

/**
 * Opens what a notification points to, the first time. The tap that has started the app comes again each time that
 * Android brings the app back from the list of recent ones, also days later and with others in between.
 */
async function follow({ id, forget }: NotificationTap, route: string) {
  followed ??= secureStorage.get(STORED_FOLLOWED).then(
    ids => ids?.split(' ') ?? [],
    () => [],
  );
  const ids = await followed;
  if (ids.includes(id)) return;
  ids.unshift(id);
  ids.splice(MOST_FOLLOWED);
  secureStorage.set(STORED_FOLLOWED, ids.join(' ')).catch(() => {});
  try {
    router.push(route as Href);
  } catch {
    // A route that this version does not know.
  }
  try {
    forget();
  } catch {
    // It was followed all the same.
  }
}

/** Whether the root layout shows its screens yet; at a cold start they come after it. */
export function useNavigatorReady(): boolean {
  const navigation = useNavigationContainerRef();
  const [watch] = useState(() => (onChange: () => void) => {
    const stops = [navigation.addListener('ready', onChange), navigation.addListener('state', onChange)];
    return () => stops.forEach(stop => stop());
  });
  const isReady = () => {
    if (!navigation.isReady()) return false;
    const { routes, index } = navigation.getRootState();
    // Until a navigator has taken it over, the state below the layout is missing or only a plan.
    return routes[index].state?.stale === false;
  };
  return useSyncExternalStore(watch, isReady, () => false);
}

/** Opens what a tapped notification points to, once, as soon as there is an experience to open it in. */
export function usePushRouting(experience?: string | null): void {
  const [tap, setTap] = useState<NotificationTap>();
  const isReady = useNavigatorReady();

  useEffect(() => {
    let stop: (() => void) | undefined;
    let isGone = false;
    void pushFacility().then(push => {
      if (!isGone) stop = push?.watchTaps(setTap);
    });
    return () => {
      isGone = true;
      stop?.();
    };
  }, []);

  useEffect(() => {
    const route = tap && routeOf(tap);
    if (route && experience && isReady) void follow(tap, route);
  }, [experience, tap, isReady]);
}
