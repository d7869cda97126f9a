import { useEffect, useEffectEvent, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { Gesture } from 'react-native-gesture-handler';
import {
  Easing,
  ReduceMotion,
  scheduleOnRN,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from '@/device/motion';
import type { Opening } from '@/ui/useSheet';

const RISE = { damping: 26, stiffness: 280, mass: 0.9, reduceMotion: ReduceMotion.System };
const SINK = { duration: 230, easing: Easing.in(Easing.cubic), reduceMotion: ReduceMotion.System };
/** Whoever pulls a panel that far down, or that fast, wants it closed. */
const FAR = 110;
const FAST = 900;

type PanelMotion = Pick<Opening, 'isOpen' | 'isUp' | 'onSunk'> & {
  /** Asks for the panel to be closed. Where it stays open, it rises again. */
  onPulledDown: () => void;
};

/** Has a panel rise from the bottom edge while the screen behind it dims, follow the finger that pulls it, and sink. */
export function usePanelMotion({ isOpen, isUp = false, onSunk, onPulledDown }: PanelMotion) {
  const { height } = useWindowDimensions();
  const offset = useSharedValue(isUp ? 0 : height);
  const shade = useSharedValue(isUp ? 1 : 0);
  const touchedAt = useSharedValue(0);
  // Each pull has the panel rise again, unless it is closed by then.
  const [pulls, setPulls] = useState(0);

  const sink = useEffectEvent(onSunk);
  useEffect(() => {
    if (isOpen) {
      offset.set(withSpring(0, RISE));
      shade.set(withTiming(1, { duration: 240 }));
    } else {
      shade.set(withTiming(0, { duration: 200 }));
      offset.set(withTiming(height, SINK, finished => finished && scheduleOnRN(sink)));
    }
  }, [isOpen, height, pulls, offset, shade]);

  const pulledDown = () => {
    setPulls(count => count + 1);
    onPulledDown();
  };
  // Measured from where the finger came down; the gesture itself counts only from where it was recognised.
  const pull = Gesture.Pan()
    .onBegin(({ absoluteY }) => touchedAt.set(absoluteY))
    .onUpdate(({ absoluteY }) => {
      const travel = absoluteY - touchedAt.get();
      offset.set(travel > 0 ? travel : travel * 0.15);
    })
    .onEnd(({ absoluteY, velocityY }) => {
      if (absoluteY - touchedAt.get() > FAR || velocityY > FAST) scheduleOnRN(pulledDown);
      else offset.set(withSpring(0, RISE));
    });

  return {
    pull,
    shadeStyle: useAnimatedStyle(() => ({ opacity: shade.get() })),
    panelStyle: useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] })),
  };
}
