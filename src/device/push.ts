import { isRunningInExpoGo } from 'expo';

/** What somebody did with a notification: tapped it, or one of the buttons below it. */
export interface NotificationTap {
  /** Which notification it was. */
  id: string;
  onButton: boolean;
  data?: Record<string, unknown> | null;
  /** The phone remembers the last tap, also from before the app was started, until it is told to forget it. */
  forget: () => void;
}

interface Permission {
  granted: boolean;
  canAskAgain: boolean;
}

/** What a phone offers for push messages. */
export interface PushFacility {
  /** An emulator gets no messages. */
  isPhone: boolean;
  deviceName?: string | null;
  /** The push project that this build belongs to. */
  projectId?: string;
  makeChannel: (id: string, name: string) => Promise<unknown>;
  getPermission: () => Promise<Permission>;
  askPermission: () => Promise<Permission>;
  getToken: (projectId: string) => Promise<string>;
  /** Takes the app's notifications off the screen. */
  dismissAll: () => Promise<void>;
  /** Tells the last tap that the phone remembers, and each new one; some come again. Gives a way to stop. */
  watchTaps: (onTap: (tap: NotificationTap) => void) => () => void;
}

async function load(): Promise<PushFacility | undefined> {
  // The shared development app takes no push messages, and the module complains there.
  if (isRunningInExpoGo()) return undefined;
  try {
    const [push, { default: build }, device] = await Promise.all([
      import('expo-notifications'),
      import('expo-constants'),
      import('expo-device'),
    ]);
    push.setNotificationHandler({
      handleNotification: async () => ({
        shouldShowBanner: true,
        shouldShowList: true,
        shouldPlaySound: true,
        shouldSetBadge: false,
      }),
    });
    const tapOf = ({
      actionIdentifier,
      notification,
    }: import('expo-notifications').NotificationResponse) => ({
      // The phone gives a message that takes another one's place the identifier of that one.
      id: `${notification.date}-${notification.request.identifier}`,
      onButton: actionIdentifier !== push.DEFAULT_ACTION_IDENTIFIER,
      data: notification.request.content.data,
      forget: () => push.clearLastNotificationResponse(),
    });
    return {
      isPhone: device.isDevice,
      deviceName: device.deviceName,
      projectId: build.expoConfig?.extra?.eas?.projectId ?? build.easConfig?.projectId,
      makeChannel: (id, name) =>
        push.setNotificationChannelAsync(id, { name, importance: push.AndroidImportance.HIGH }),
      getPermission: () => push.getPermissionsAsync(),
      askPermission: () => push.requestPermissionsAsync(),
      getToken: async projectId => (await push.getExpoPushTokenAsync({ projectId })).data,
      dismissAll: () => push.dismissAllNotificationsAsync(),
      watchTaps: onTap => {
        const last = push.getLastNotificationResponse();
        if (last) onTap(tapOf(last));
        const watch = push.addNotificationResponseReceivedListener(response => onTap(tapOf(response)));
        return () => watch.remove();
      },
    };
  } catch {
    return undefined;
  }
}

let facility: Promise<PushFacility | undefined> | undefined;

/** The phone's push messages, or nothing where there are none. Loaded when first asked for. */
export const pushFacility = (): Promise<PushFacility | undefined> => (facility ??= load());
