/**
 * What moves in the browser. The phone's library would be a third of the first file there, so this does in a
 * few lines what the app uses of it, under the same names.
 */
import { useEffect, useLayoutEffect, useRef, useState, type ElementType } from 'react';
import { View } from 'react-native';

export { Easing } from 'react-native';
export { ReduceMotion };

// Everything follows the setting of the device, whatever it is told.
const ReduceMotion = { System: 'system' };
const wantsCalm = () => window.matchMedia('(prefers-reduced-motion: reduce)').matches;

/** Where a value is after so many milliseconds. */
type Course = (ms: number) => { at: number; isOver: boolean };

class Motion {
  constructor(
    readonly to: number,
    readonly begin: (from: number, to: number) => Course,
    readonly onEnd?: (finished: boolean) => void,
  ) {}
}

const gentle = (share: number) => (share < 0.5 ? 2 * share ** 2 : 1 - 2 * (1 - share) ** 2);

export const withTiming = (
  to: number,
  { duration = 300, easing = gentle } = {},
  onEnd?: (finished: boolean) => void,
) =>
  new Motion(
    to,
    (from, target) => ms => {
      const isOver = ms >= duration;
      return { at: isOver ? target : from + (target - from) * easing(ms / duration), isOver };
    },
    onEnd,
  );

export const withSpring = (
  to: number,
  { damping = 20, stiffness = 320, mass = 1 } = {},
  onEnd?: (finished: boolean) => void,
) => {
  const speed = Math.sqrt(stiffness / mass) / 1000;
  // One that is damped more than it needs to be comes to rest like one that just doesn't swing.
  const decay = Math.min(damping / (2 * Math.sqrt(stiffness * mass)), 0.999) * speed;
  const swing = Math.sqrt(speed ** 2 - decay ** 2);
  return new Motion(
    to,
    (from, target) => ms => {
      const left = Math.exp(-decay * ms);
      const isOver = left < 1e-3;
      const turn = Math.cos(swing * ms) + (decay / swing) * Math.sin(swing * ms);
      return { at: isOver ? target : target + (from - target) * left * turn, isOver };
    },
    onEnd,
  );
};

export const withDelay = (wait: number, motion: Motion) =>
  new Motion(
    motion.to,
    (from, to) => {
      const course = motion.begin(from, to);
      return ms => (ms < wait ? { at: from, isOver: false } : course(ms - wait));
    },
    motion.onEnd,
  );

/** One motion after the other, as long as there is a next one. */
const inTurn = (first: Motion, next: (turn: number, at: number) => Course | undefined) => (from: number) => {
  let course = first.begin(from, first.to);
  let began = 0;
  let turn = 0;
  return (ms: number) => {
    const now = course(ms - began);
    const following = now.isOver && next(++turn, now.at);
    if (!following) return now;
    began = ms;
    course = following;
    return { at: now.at, isOver: false };
  };
};

export const withSequence = (...motions: Motion[]) =>
  new Motion(
    motions.at(-1)!.to,
    inTurn(motions[0], (turn, at) => motions[turn]?.begin(at, motions[turn].to)),
    motions.at(-1)!.onEnd,
  );

/** There and back, without an end. */
export const withRepeat = (motion: Motion, _count: -1, _reverse: true) =>
  new Motion(motion.to, from =>
    inTurn(motion, (turn, at) => motion.begin(at, turn % 2 ? from : motion.to))(from),
  );

/** The values that the style being worked out has asked for. */
let asked: Set<SharedValue<any>> | undefined;

class SharedValue<Value> {
  private followers = new Set<() => void>();
  private frame = 0;
  private motion?: Motion;

  constructor(private value: Value) {}

  get() {
    asked?.add(this);
    return this.value;
  }

  set(next: Value | Motion) {
    this.stop();
    if (!(next instanceof Motion)) this.put(next);
    else if (wantsCalm()) {
      this.put(next.to as Value);
      next.onEnd?.(true);
    } else this.follow(next);
  }

  stop() {
    cancelAnimationFrame(this.frame);
    const { motion } = this;
    this.motion = undefined;
    motion?.onEnd?.(false);
  }

  watch(follower: () => void) {
    this.followers.add(follower);
    return () => void this.followers.delete(follower);
  }

  private put(value: Value) {
    this.value = value;
    this.followers.forEach(follower => follower());
  }

  private follow(motion: Motion) {
    const course = motion.begin(this.value as number, motion.to);
    let began: number | undefined;
    const step = (now: number) => {
      const { at, isOver } = course(now - (began ??= now));
      this.put(at as Value);
      if (!isOver) this.frame = requestAnimationFrame(step);
      else {
        this.motion = undefined;
        motion.onEnd?.(true);
      }
    };
    this.motion = motion;
    this.frame = requestAnimationFrame(step);
  }
}

export function useSharedValue<Value>(initial: Value) {
  const [shared] = useState(() => new SharedValue(initial));
  useEffect(() => () => shared.stop(), [shared]);
  return shared;
}

type Look = Record<string, number | string | Record<string, number | string>[]>;

class LiveStyle {
  constructor(readonly look: () => Look) {}
}

export const useAnimatedStyle = (look: () => Look) => new LiveStyle(look);

const inCss = (property: string, value: number | string) =>
  typeof value === 'string' || /opacity|scale/.test(property) ? String(value) : `${value}px`;

function show(look: Look, element: HTMLElement) {
  for (const [property, value] of Object.entries(look)) {
    element.style[property as 'transform'] = Array.isArray(value)
      ? value
          .flatMap(step => Object.entries(step).map(([kind, size]) => `${kind}(${inCss(kind, size)})`))
          .join(' ')
      : inCss(property, value);
  }
}

/** Keeps an element in the look of a style for as long as its values change. */
function keepUp({ look }: LiveStyle, element: HTMLElement) {
  asked = new Set();
  show(look(), element);
  const stops = [...asked].map(value => value.watch(() => show(look(), element)));
  asked = undefined;
  return () => stops.forEach(stop => stop());
}

const createAnimatedComponent = (Component: ElementType) =>
  function Moving({ style, entering, exiting, ...props }: Record<string, unknown>) {
    const element = useRef<HTMLElement>(null);
    const styles: unknown[] = [style].flat(Infinity as 9);
    const live = styles.filter(part => part instanceof LiveStyle);
    useLayoutEffect(() => {
      const stops = live.map(part => keepUp(part, element.current!));
      return () => stops.forEach(stop => stop());
    });
    return (
      <Component
        {...props}
        ref={element}
        style={styles.map(part => (part instanceof LiveStyle ? part.look() : part))}
      />
    );
  };

export const Animated = { View: createAnimatedComponent(View), createAnimatedComponent };

/** Comings and goings that are only described, not made with a value: here they happen at once. */
const atOnce: unknown = new Proxy(() => {}, { get: () => () => atOnce });
export const FadeInDown = atOnce;
export const FadeOutUp = atOnce;

export const scheduleOnRN = <Values extends unknown[]>(
  action: (...values: Values) => void,
  ...values: Values
) => action(...values);
