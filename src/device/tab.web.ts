import { useEffect, useEffectEvent } from 'react';

/** What newer browsers tell of a step through the tab's history before it is taken. */
interface Step extends Event {
  navigationType: string;
  destination: { key: string };
}
type Steps = EventTarget & { traverseTo: (key: string) => { finished: Promise<unknown> } };

/** Somebody has said that they leave: no other part of the page asks them again. */
let isLeaving = false;

/**
 * Has the browser ask before its tab is closed or loaded again, and the page before the browser's own back
 * button leaves it.
 */
export function useHeldTab(isHeld: boolean, mayLeave: () => Promise<boolean>) {
  const ask = useEffectEvent(mayLeave);
  useEffect(() => {
    if (!isHeld) return;
    const held = new AbortController();
    const { signal } = held;
    window.addEventListener('beforeunload', event => isLeaving || event.preventDefault(), { signal });

    const { navigation: steps } = window as { navigation?: Steps };
    const hold = async (event: Event) => {
      const { navigationType, destination } = event as Step;
      if (isLeaving || navigationType !== 'traverse' || !event.cancelable) return;
      event.preventDefault();
      if (!(await ask())) return;
      isLeaving = true;
      await steps?.traverseTo(destination.key).finished.catch(() => {});
      isLeaving = false;
    };
    steps?.addEventListener('navigate', hold, { signal });
    return () => held.abort();
  }, [isHeld]);
}
