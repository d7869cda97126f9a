import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { localDate } from '@/device/clock';

const onReturn = (look: () => void) => {
  const watch = AppState.addEventListener('change', look);
  return () => watch.remove();
};

/**
 * The day on which a page opens, looked at again on every drawing and when somebody comes back to the app: it may have
 * been open since yesterday. Where the phone's time zone must not matter, it is told by `utcDate`.
 */
export const useToday = (dateOf: () => string = localDate) => useSyncExternalStore(onReturn, () => dateOf());
