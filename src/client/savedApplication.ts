import { secureStorage } from '@/device/store';
import { decodeJson } from './exchange';

/** What lets a family without an account come back to its application on this phone. */
export interface SavedApplication {
  id: string;
  /** The tracking code that the school gave it. */
  code: string;
  /** The school's short name, as the address of the page has it. */
  school: string;
  /** Taken down by somebody who works at the school: the phone forgets it with their session. */
  isByStaff: boolean;
  /** Opened by its code: the phone may have begun another one, and goes on to know that. */
  isLookedUp?: boolean;
}

const KEY = 'vorl.application';

const read = async () => {
  const text = await secureStorage.get(KEY).catch(() => null);
  return decodeJson(text ?? '') as SavedApplication | null;
};

/**
 * The application that this phone has begun at a school. The phone knows one at a time. What staff have taken down is
 * for staff alone: without an answer from the school, an app that has just been started shows nobody's session.
 */
export async function recall(school: string, isStaff: boolean): Promise<SavedApplication | null> {
  const saved = await read();
  return saved?.school === school && (isStaff || !saved.isByStaff) ? saved : null;
}

// A phone that cannot store it still has it for as long as the page is open.

export const remember = (saved: SavedApplication): Promise<void> =>
  secureStorage.set(KEY, JSON.stringify(saved)).catch(() => {});

/** Gives what the family has begun since, on a page above this one: the phone knows that in its place, and keeps it. */
export async function forget(
  { id, school }: SavedApplication,
  isStaff: boolean,
): Promise<SavedApplication | null> {
  const known = await recall(school, isStaff);
  if (known?.id !== id) return known;
  await secureStorage.remove(KEY).catch(() => {});
  return null;
}

/** Whoever uses the phone next would read of somebody else's child. */
export async function forgetIfByStaff(): Promise<void> {
  if ((await read())?.isByStaff) await secureStorage.remove(KEY);
}
