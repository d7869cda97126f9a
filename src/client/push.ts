import { router, useNavigationContainerRef, type Href } from 'expo-router';
import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import { pushFacility, type NotificationTap } from '@/device/push';
import { isAppRoute } from '@/device/safeLink';
import { secureStorage } from '@/device/store';
import { forgetAfterSession } from './forgetting';
import { api, authHeaders } from './http';
import { patiently } from './patiently';

const STORED_TOKEN = 'vorl.pushToken';
const LONGEST_NAME = 120;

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
  const followed = useRef<NotificationTap>(undefined);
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
    const route = tap && tap !== followed.current && routeOf(tap);
    if (!route || !experience || !isReady) return;
    followed.current = tap;
    try {
      router.push(route as Href);
    } catch {
      // A route that this version does not know.
    }
    try {
      tap.forget();
    } catch {
      // It was followed all the same.
    }
  }, [experience, tap, isReady]);
}
