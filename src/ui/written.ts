import { createContext, use, useEffect, useId, useRef, useState } from 'react';
import { nextTapIsMeant } from '@/ui/tapped';

type Tell = (field: string, letters: number) => void;

/** Where a sheet hears from its fields what somebody has written into them. */
export const WrittenContext = createContext<Tell | null>(null);

/** For a field: gives what to call when a person changes its text. What the page itself puts there is not written. */
export function useWritten(text = '') {
  const tell = use(WrittenContext);
  const field = useId();
  const [before, setBefore] = useState<string>();
  const letters = before === undefined || before === text ? 0 : Math.max(before.length, text.length);
  useEffect(() => {
    tell?.(field, letters);
    return () => tell?.(field, 0);
  }, [tell, field, letters]);
  return () => {
    nextTapIsMeant();
    setBefore(known => known ?? text);
  };
}

/** About two lines on a phone. */
const MUCH = 80;
const MANY_FIELDS = 5;
export const isMuch = (text: string) => text.trim().length > MUCH;

/** Whether more is written in a sheet than anybody wants to write again. */
export function useMuchWritten() {
  const [hasMuch, setMuch] = useState(false);
  const written = useRef(new Map<string, number>());
  const [tell] = useState(() => (field: string, letters: number) => {
    if (letters) written.current.set(field, letters);
    else written.current.delete(field);
    const counts = [...written.current.values()];
    setMuch(counts.length >= MANY_FIELDS || counts.reduce((sum, count) => sum + count, 0) > MUCH);
  });
  return { hasMuch, tell };
}
