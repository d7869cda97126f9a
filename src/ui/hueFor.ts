import type { HueName } from '@/ui/tokens';

const AVATAR_HUES: readonly HueName[] = [
  'blue',
  'indigo',
  'violet',
  'pink',
  'orange',
  'teal',
  'green',
  'cyan',
  'rose',
  'amber',
];

/** A name's own colour: the same name has the same hue on every phone. */
export const hueFor = (name: string): HueName => {
  let hash = 0;
  for (let index = 0; index < name.length; index++) {
    hash = (Math.imul(31, hash) + name.charCodeAt(index)) | 0;
  }
  return AVATAR_HUES[Math.abs(hash) % AVATAR_HUES.length]!;
};
