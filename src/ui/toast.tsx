/*
 * Shows one short message at a time above whatever is open. `useToast` hands out functions that
 * put a toast into the state of `ToastProvider`, where it replaces the one before and starts a
 * timer for its own end. Each `ToastWindow` enters itself in a shared stack while it is mounted.
 * Only the uppermost draws the panel, or the provider itself while the stack is empty, so a toast
 * moves along when a sheet opens or closes.
 */
import {
  createContext,
  useContext,
  useEffect,
  useId,
  useState,
  type Dispatch,
  type ReactNode,
  type SetStateAction,
} from 'react';
import { Pressable, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { failure, success } from '@/device/haptics';
import { Animated, ReduceMotion, useAnimatedStyle, useSharedValue, withSpring } from '@/device/motion';
import { Icon } from '@/ui/Icon';
import { tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { elevation, gutter, radius, space, usePalette } from '@/ui/tokens';

type Kind = 'success' | 'error' | 'info';
/**
 * `id` tells a toast from its successor, for timers, taps and the card's key. `moved` is set once
 * a window opens or closes while the toast shows.
 */
type Toast = { id: number; kind: Kind; title: string; detail?: string; moved?: boolean };

export type ToastApi = Record<Kind, (title: string, detail?: string) => void>;

/**
 * Kept apart from `ShownContext` because its value stays the same: whoever only sends toasts is
 * not drawn again with each one.
 */
const ApiContext = createContext<ToastApi | null>(null);

/** Says for a moment how a command went. */
export function useToast(): ToastApi {
  const api = useContext(ApiContext);
  if (!api) throw new Error('useToast outside ToastProvider');
  return api;
}

type Shown = {
  toast: Toast | null;
  dismiss: (id: number) => void;
  /** The windows open above the screens, the uppermost last. */
  windows: string[];
  /**
   * Puts a window on top and gives what takes it out again.
   */
  enter: (window: string) => () => void;
};
/**
 * Without a provider a `ToastWindow` draws nothing, for no window is ever the uppermost.
 */
const ShownContext = createContext<Shown>({
  toast: null,
  dismiss: () => {},
  windows: [],
  enter: () => () => {},
});

/** A timer or a tap ends its own toast, never the one that took its place. */
const without = (id: number) => (shown: Toast | null) => (shown?.id === id ? null : shown);

function makeApi(setToast: Dispatch<SetStateAction<Toast | null>>): ToastApi {
  let count = 0;
  const show = (kind: Kind, title: string, detail?: string) => {
    const id = ++count;
    setToast({ id, kind, title, detail });
    // A replaced toast's timer still runs, but finds another id. With successes at 0 and 2000 ms,
    // the timer at 3200 leaves the second, which goes at 5200.
    setTimeout(() => setToast(without(id)), kind === 'error' ? 5200 : 3200);
  };
  return {
    success: (title, detail) => {
      success();
      show('success', title, detail);
    },
    error: (title, detail) => {
      // `errorText` has no words for what concerns an earlier account.
      if (detail === '') return;
      failure();
      show('error', title, detail);
    },
    info: (title, detail) => show('info', title, detail),
  };
}

export function ToastProvider({ children }: { children: ReactNode }) {
  const [toast, setToast] = useState<Toast | null>(null);
  const [windows, setWindows] = useState<string[]>([]);
  // Made once, so that the count goes on between drawings and no id comes twice.
  const [api] = useState(() => makeApi(setToast));
  // Has to stay the same function: `ToastWindow` has it among the dependencies of its effect, and
  // a new one at each drawing would make every window leave and enter without end.
  const [enter] = useState(() => (window: string) => {
    const change = (next: (open: string[]) => string[]) => {
      setWindows(next);
      // The toast is drawn by another panel now, as a new card, which would slide in a second time
      // without this.
      setToast(shown => shown && { ...shown, moved: true });
    };
    change(open => [...open, window]);
    // Takes out by name, not from the top, as a lower window may close first.
    return () => change(open => open.filter(other => other !== window));
  });

  return (
    <ApiContext value={api}>
      <ShownContext value={{ toast, dismiss: id => setToast(without(id)), windows, enter }}>
        {children}
        {!windows.length && <ToastPanel />}
      </ShownContext>
    </ApiContext>
  );
}

/** Every window that lies above the screens, such as a sheet, holds one, or it would hide the toast. */
export function ToastWindow() {
  const { windows, enter } = useContext(ShownContext);
  const id = useId();
  // What `enter` returns is the clean-up, so a window leaves the stack when it is unmounted.
  useEffect(() => enter(id), [enter, id]);
  // With windows a and b open only b draws; once b closes, a takes over.
  return windows.at(-1) === id && <ToastPanel />;
}

function ToastPanel() {
  const { toast, dismiss } = useContext(ShownContext);
  const { top } = useSafeAreaInsets();
  // Touches beside the card go through to the screen. The key gives a new toast a new card, which
  // slides in even where it replaces another.
  return (
    <View
      pointerEvents="box-none"
      style={{ position: 'absolute', left: gutter, right: gutter, top: top + space.sm, zIndex: 1000 }}
    >
      {toast && <ToastCard key={toast.id} toast={toast} onPress={() => dismiss(toast.id)} />}
    </View>
  );
}

const LOOK = {
  success: { colour: 'positive', icon: 'check' },
  error: { colour: 'critical', icon: 'warning' },
  info: { colour: 'accent', icon: 'info' },
} as const;

function ToastCard({ toast, onPress }: { toast: Toast; onPress: () => void }) {
  const palette = usePalette();
  const { colour, icon } = LOOK[toast.kind];
  // One that only moved to another window is already in its place.
  const offset = useSharedValue(toast.moved ? 0 : -240);
  useEffect(() => {
    // Does nothing visible for a moved toast, whose offset is 0 from the start.
    offset.set(withSpring(0, { damping: 20, stiffness: 260, mass: 1, reduceMotion: ReduceMotion.System }));
  }, [offset]);
  const entering = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));

  return (
    // It leaves at once: an animation would hold up the window of a sheet that closes with it.
    <Animated.View style={[{ position: 'absolute', left: 0, right: 0 }, entering]}>
      <Pressable
        role="alert"
        aria-live="polite"
        onPress={tapped(onPress, false)}
        style={[
          elevation(palette, 3),
          {
            flexDirection: 'row',
            alignItems: 'center',
            gap: space.md,
            paddingHorizontal: 14,
            paddingVertical: space.md,
            backgroundColor: palette.surfaceRaised,
            borderRadius: radius.xl,
            borderCurve: 'continuous',
          },
        ]}
      >
        <View
          style={{
            width: 30,
            height: 30,
            borderRadius: 15,
            alignItems: 'center',
            justifyContent: 'center',
            backgroundColor: palette[colour],
          }}
        >
          <Icon name={icon} size={17} strokeWidth={2.4} color="#FFFFFF" />
        </View>
        <View style={{ flex: 1, gap: 1 }}>
          <Text variant="subhead" numberOfLines={2} style={{ fontWeight: '600' }}>
            {toast.title}
          </Text>
          {!!toast.detail && (
            <Text variant="footnote" tone="secondary" numberOfLines={3}>
              {toast.detail}
            </Text>
          )}
        </View>
      </Pressable>
    </Animated.View>
  );
}
