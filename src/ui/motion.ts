import { Easing, ReduceMotion } from '@/device/motion';

/** The one spring of the kit. */
export const SPRING = { damping: 20, stiffness: 320, mass: 0.8, reduceMotion: ReduceMotion.System };

/** Fast at first, then a long gentle finish. */
export const RISE_EASING = Easing.bezier(0.2, 0.8, 0.2, 1);
