import { decodeJson } from '@/client/exchange';
import { secureStorage } from '@/device/store';

/** The choices of a paper that the school lacks, by question; null where one was taken back. */
export type Unsent = Readonly<Record<string, string | null>>;

const KEY = 'vorl.unsentAnswers';

/** One follows the other, so that the latest stays. */
let lastWrite: Promise<void> = Promise.resolve();

/**
 * Remembers what the school lacks of a paper, for the phone may end the app on a dead line. It knows one paper at a
 * time. This outlives the session, which may end in the middle of a paper, too: only its pupil can open it again.
 */
export function remember(attemptId: string, unsent: Unsent) {
  const write = () =>
    Object.keys(unsent).length
      ? secureStorage.set(KEY, JSON.stringify({ attemptId, unsent }))
      : secureStorage.remove(KEY);
  lastWrite = lastWrite.then(write).catch(() => {});
}

/** What an earlier run of the app, or an earlier session, could not send. */
export async function recall(attemptId: string): Promise<Unsent> {
  const text = await secureStorage.get(KEY).catch(() => null);
  const kept = decodeJson(text ?? '') as { attemptId: string; unsent: Unsent } | null;
  return kept?.attemptId === attemptId ? kept.unsent : {};
}
