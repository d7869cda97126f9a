import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';
import { localDate } from '@/device/clock';

const onReturn = (look: () => void) => {
  const watch = AppState.addEventListener('change', look);
  return () => watch.remove();
};

/** This phone's date, looked at again on every drawing and when somebody comes back to the app. */
export const useToday = () => useSyncExternalStore(onReturn, () => localDate());
