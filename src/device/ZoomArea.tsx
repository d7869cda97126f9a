import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated, {
  clamp,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDecay,
  withSpring,
} from 'react-native-reanimated';

export interface ZoomAreaProps {
  /** How many times two fingers can enlarge the content. */
  most: number;
  /** How wide the content is, where it is wider than the room. */
  width?: number;
  children?: ReactNode;
}

const BACK = { damping: 30, stiffness: 260, mass: 0.9, reduceMotion: ReduceMotion.System };

/**
 * Content that one finger moves about and two fingers enlarge; the phone's own scroll view cannot do that on
 * Android. It is as high as its content and shrinks to the room there is.
 */
export function ZoomArea({ most, width, children }: ZoomAreaProps) {
  const room = useSharedValue({ width: 0, height: 0 });
  const content = useSharedValue({ width: 0, height: 0 });
  const scale = useSharedValue(1);
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  /** The pinch under way: the scale it began at and the place in the content that it holds. */
  const pinched = useSharedValue({ scale: 1, x: 0, y: 0 });

  /** How far the content can move against the direction of reading at a scale. */
  const farthest = (side: 'width' | 'height', at: number) => {
    'worklet';
    return Math.min(0, room.get()[side] - content.get()[side] * at);
  };

  const pinch = Gesture.Pinch()
    .onStart(({ focalX, focalY }) => {
      const from = scale.get();
      pinched.set({ scale: from, x: (focalX - x.get()) / from, y: (focalY - y.get()) / from });
    })
    .onUpdate(({ scale: spread, focalX, focalY }) => {
      const held = pinched.get();
      const wanted = held.scale * spread;
      const allowed = clamp(wanted, 1, most);
      // Past its limits the content follows the fingers a little, and springs back when they let go.
      const next = allowed * (wanted / allowed) ** 0.3;
      scale.set(next);
      x.set(focalX - held.x * next);
      y.set(focalY - held.y * next);
    })
    .onEnd(({ focalX, focalY }) => {
      const held = pinched.get();
      const rest = clamp(scale.get(), 1, most);
      scale.set(withSpring(rest, BACK));
      x.set(withSpring(clamp(focalX - held.x * rest, farthest('width', rest), 0), BACK));
      y.set(withSpring(clamp(focalY - held.y * rest, farthest('height', rest), 0), BACK));
    });

  const move = Gesture.Pan()
    .maxPointers(1)
    .onBegin(() => {
      // A finger put down stops content that is still gliding.
      x.set(x.get());
      y.set(y.get());
    })
    .onChange(({ changeX, changeY }) => {
      x.set(clamp(x.get() + changeX, farthest('width', scale.get()), 0));
      y.set(clamp(y.get() + changeY, farthest('height', scale.get()), 0));
    })
    .onEnd(({ velocityX, velocityY }) => {
      x.set(withDecay({ velocity: velocityX, clamp: [farthest('width', scale.get()), 0] }));
      y.set(withDecay({ velocity: velocityY, clamp: [farthest('height', scale.get()), 0] }));
    });

  const place = useAnimatedStyle(() => ({
    transform: [{ translateX: x.get() }, { translateY: y.get() }, { scale: scale.get() }],
  }));
  return (
    <GestureDetector gesture={Gesture.Simultaneous(pinch, move)}>
      <View
        collapsable={false}
        onLayout={({ nativeEvent }) => room.set(nativeEvent.layout)}
        style={{ flexShrink: 1, overflow: 'hidden' }}
      >
        <Animated.View
          onLayout={({ nativeEvent }) => content.set(nativeEvent.layout)}
          style={[{ transformOrigin: 'top left', width }, place]}
        >
          {children}
        </Animated.View>
      </View>
    </GestureDetector>
  );
}
