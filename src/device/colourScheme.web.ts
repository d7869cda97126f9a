import { useSyncExternalStore } from 'react';

export type ColourScheme = 'light' | 'dark';

// A browser page has no override of its own for its colour scheme, so the app keeps one.
const browserPrefersDark = window.matchMedia('(prefers-color-scheme: dark)');
const listeners = new Set<() => void>();
let override: ColourScheme | null = null;

const scheme = (): ColourScheme => override ?? (browserPrefersDark.matches ? 'dark' : 'light');

const announce = () => {
  // Scroll bars and the browser's own date and time inputs follow this.
  document.documentElement.style.colorScheme = scheme();
  listeners.forEach(listener => listener());
};
browserPrefersDark.addEventListener('change', announce);

export const overrideColourScheme = (next: ColourScheme | null) => {
  override = next;
  announce();
};

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

export const useColourScheme = () => useSyncExternalStore(subscribe, scheme);
