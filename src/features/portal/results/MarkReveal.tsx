/*
 * Draws a new mark through three stages chosen by the state it is given: a pulsing pill, a
 * countdown, and then the figure counting up. It keeps no record of the stage itself. The
 * countdown reports its end through onCounted, and the parent must answer with the state 'done'
 * for the figure to appear. The letter follows last, once the count has reached its target.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { AccessibilityInfo, StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { success, tap } from '@/device/haptics';
import {
  Animated,
  Easing,
  FadeInDown,
  FadeOutUp,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSpring,
  withTiming,
} from '@/device/motion';
import { useI18n } from '@/i18n/app';
import { RISE_EASING } from '@/ui/motion';
import { Pill } from '@/ui/Pill';
import { Rise } from '@/ui/Rise';
import { Text } from '@/ui/Text';
import { radius, usePalette } from '@/ui/tokens';
import type { Figure } from './results';
import type { RevealState } from './useReveal';

/**
 * Both the digits and the filling bar are timed from this number of seconds, so they end together
 * if it changes.
 */
const COUNTDOWN_FROM = 5;
/**
 * Shared by the slot, the capsule and the end width of the bar. The pill and the countdown
 * therefore take the same room in the row, and the bar stops at the capsule's edge.
 */
const SLOT = { width: 92, height: 32 } as const;

interface MarkRevealProps extends CountUpProps {
  state: RevealState;
  onCounted: () => void;
}

/** A new mark in its row: sealed, about to open, or open. The row takes the presses. */
export function MarkReveal({ state, onCounted, ...mark }: MarkRevealProps) {
  if (state === 'done') return <CountUp {...mark} />;
  return (
    <View style={styles.slot}>{state === 'sealed' ? <ViewPill /> : <Countdown onCounted={onCounted} />}</View>
  );
}

function ViewPill() {
  const { t } = useI18n();
  const { accent, onAccent } = usePalette();
  const pulse = useSharedValue(0);
  useEffect(() => {
    // Runs from 0 to 1 in 1.2 seconds and back again without end, since -1 sets no limit and true
    // reverses each second run.
    pulse.set(withRepeat(withTiming(1, { duration: 1200, easing: Easing.inOut(Easing.ease) }), -1, true));
  }, [pulse]);
  // At pulse 0 the halo is invisible and as large as the pill; at 1 it is half opaque and 12%
  // larger.
  const halo = useAnimatedStyle(() => ({
    opacity: pulse.get() / 2,
    transform: [{ scale: 1 + 0.12 * pulse.get() }],
  }));
  return (
    <>
      <Animated.View style={[styles.pill, styles.halo, { backgroundColor: accent }, halo]} />
      <View style={[styles.pill, { backgroundColor: accent }]}>
        <Svg width={15} height={15} viewBox="0 0 24 24" fill="none" aria-hidden>
          <Path
            d="M2 12s3.6-7 10-7 10 7 10 7-3.6 7-10 7S2 12 2 12Z"
            stroke={onAccent}
            strokeWidth={2}
            strokeLinejoin="round"
          />
          <Circle cx={12} cy={12} r={3} fill={onAccent} />
        </Svg>
        <Text numberOfLines={1} adjustsFontSizeToFit style={[styles.view, { color: onAccent }]}>
          {t('reveal.view')}
        </Text>
      </View>
    </>
  );
}

function Countdown({ onCounted }: { onCounted: () => void }) {
  const { accent, onAccent } = usePalette();
  const [left, setLeft] = useState(COUNTDOWN_FROM);
  // Lets the effect call the newest onCounted without depending on it. The row passes a new
  // function at each render, and as a dependency that would restart the current second.
  const counted = useEffectEvent(onCounted);
  useEffect(() => {
    // Zero is the end: no further timer is set, and the digit is no longer drawn.
    if (left === 0) {
      success();
      counted();
      return;
    }
    tap();
    // One timer for each second, as every change of left runs the effect again: 5, 4, 3, 2, 1, 0.
    // Clearing it on unmount keeps a row that has gone from finishing the countdown.
    const step = setTimeout(() => setLeft(left - 1), 1000);
    return () => clearTimeout(step);
  }, [left]);

  const width = useSharedValue(0);
  useEffect(() => {
    width.set(withTiming(SLOT.width, { duration: COUNTDOWN_FROM * 1000, easing: Easing.linear }));
  }, [width]);
  const fill = useAnimatedStyle(() => ({ width: width.get() }));
  return (
    <View role="timer" aria-live="assertive" style={[styles.capsule, { backgroundColor: accent }]}>
      <Animated.View style={[styles.fill, fill]} />
      {left > 0 && (
        <Animated.View
          key={left}
          entering={FadeInDown.duration(280).easing(RISE_EASING).reduceMotion(ReduceMotion.System)}
          exiting={FadeOutUp.duration(220).reduceMotion(ReduceMotion.System)}
          style={styles.digit}
        >
          <Text style={[styles.count, { color: onAccent }]}>{left}</Text>
        </Animated.View>
      )}
    </View>
  );
}

interface CountUpProps {
  percent: Figure;
  letter: string;
  isPassing: boolean;
}

/**
 * Length of the count in milliseconds, whatever the mark.
 */
const COUNT_UP = 900;

function CountUp({ percent, letter, isPassing }: CountUpProps) {
  // Number(null) and Number('') are both 0, so a missing mark would count as 0% without this test.
  // As NaN it ends up as a dash.
  const target = percent === null || percent === '' ? NaN : Number(percent);
  const [shown, setShown] = useState(0);
  // NaN is not equal to itself, so a missing mark needs the second test or its letter would never
  // appear. A mark of 0 is over from the first render.
  const isOver = shown === target || Number.isNaN(shown);
  useEffect(() => {
    let timer: ReturnType<typeof setInterval> | undefined;
    let isGone = false;
    const begin = (isCalm: boolean) => {
      // The motion setting is read asynchronously and may arrive after the cleanup. Without this
      // check an interval would start that nothing clears.
      if (isGone) return;
      if (isCalm || !Number.isFinite(target)) return setShown(target);
      const began = Date.now();
      timer = setInterval(() => {
        // Progress comes from the clock and not from the number of ticks, so late ticks do not
        // lengthen the count. It is capped at 1.
        const progress = Math.min((Date.now() - began) / COUNT_UP, 1);
        // Fast at first, then slowing: for a target of 80, half the time gives 80 × (1 − 0.125) =
        // 70. The last step sets the target itself, because isOver compares for equality.
        setShown(progress === 1 ? target : target * (1 - (1 - progress) ** 3));
        if (progress === 1) clearInterval(timer);
      }, 16);
    };
    // If the setting cannot be read, the figure counts up as usual.
    AccessibilityInfo.isReduceMotionEnabled().then(begin, () => begin(false));
    return () => {
      isGone = true;
      clearInterval(timer);
    };
  }, [target]);

  return (
    <Rise fade duration={300} style={styles.result}>
      <Text style={styles.percent}>{Number.isFinite(shown) ? `${Math.round(shown)}%` : '—'}</Text>
      <View style={styles.letter}>{isOver && <Letter letter={letter} isPassing={isPassing} />}</View>
    </Rise>
  );
}

function Letter({ letter, isPassing }: Omit<CountUpProps, 'percent'>) {
  const size = useSharedValue(0);
  // The letter is mounted only when the count is over, so this spring from nothing to full size
  // starts then.
  useEffect(() => {
    size.set(withSpring(1, { damping: 11, reduceMotion: ReduceMotion.System }));
  }, [size]);
  const zoom = useAnimatedStyle(() => ({ transform: [{ scale: size.get() }] }));
  return (
    <Animated.View style={zoom}>
      <Pill label={letter} tone={isPassing ? 'positive' : 'critical'} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  slot: { ...SLOT, alignItems: 'center', justifyContent: 'center' },
  pill: {
    width: 84,
    height: 30,
    paddingHorizontal: 6,
    borderRadius: radius.pill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  halo: { position: 'absolute' },
  view: { flexShrink: 1, fontSize: 15, fontWeight: '600' },
  capsule: { ...SLOT, borderRadius: radius.pill, overflow: 'hidden' },
  fill: { position: 'absolute', left: 0, top: 0, bottom: 0, backgroundColor: 'rgba(255, 255, 255, 0.3)' },
  digit: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
  count: { fontSize: 18, fontWeight: '700', fontVariant: ['tabular-nums'] },
  result: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  percent: { fontWeight: '600', fontVariant: ['tabular-nums'] },
  letter: { minWidth: 30 },
});
