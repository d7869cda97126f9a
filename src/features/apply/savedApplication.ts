import { decodeJson } from '@/client/exchange';
import { secureStorage } from '@/device/store';

/** What lets a family without an account come back to its application on this phone. */
export interface SavedApplication {
  id: string;
  /** The tracking code that the school gave it. */
  code: string;
  /** The school's short name, as the address of the page has it. */
  school: string;
}

const KEY = 'vorl.application';

/** The application that this phone has begun at a school. The phone knows one at a time. */
export async function recall(school: string): Promise<SavedApplication | null> {
  const text = await secureStorage.get(KEY).catch(() => null);
  const saved = decodeJson(text ?? '') as SavedApplication | null;
  return saved?.school === school ? saved : null;
}

// A phone that cannot store it still has it for as long as the page is open.

export const remember = ({ id, code, school }: SavedApplication): Promise<void> =>
  secureStorage.set(KEY, JSON.stringify({ id, code, school })).catch(() => {});

export const forget = (): Promise<void> => secureStorage.remove(KEY).catch(() => {});
