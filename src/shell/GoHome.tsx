import { router, useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

/** For a page whose place is the home: goes back to it. A `Redirect` would put a second home above the first. */
export function GoHome() {
  useFocusEffect(useCallback(() => router.dismissTo('/'), []));
  return null;
}
