import { createContext, use, useState, type ReactNode } from 'react';
import { OnCard } from '@/ui/Card';

/** The opening that a sheet belongs to: it is open as long as this says so, and tells when it has sunk. */
type Opening = { isOpen: boolean; onSunk: () => void };
const OpeningContext = createContext<Opening | null>(null);

/** What a `Sheet` asks: given `open` itself it has nothing to do with the opening around it. */
export const useOpenState = (open?: boolean): Opening => {
  const around = use(OpeningContext);
  return open === undefined && around ? around : { isOpen: open ?? true, onSunk: () => {} };
};

/** Inside a sheet nothing belongs to what opened it: neither a sheet above it nor a field on its ground. */
export const WithinSheet = ({ children }: { children: ReactNode }) => (
  <OpeningContext value={null}>
    <OnCard value={false}>{children}</OnCard>
  </OpeningContext>
);

type Shown<Subject> = { subject: Subject; opening: number; isOpen: boolean };

/** Never used twice, so that an answer to an earlier opening cannot close a later one. */
let openings = 0;
const nextOpening = () => ++openings;

/**
 * A sheet about something that was tapped: `open(term)` at the button, and `show((term, close) => …)` at the end of
 * the page. Each opening starts with fresh fields, its content stays to be seen as the sheet sinks and is then
 * forgotten, and what comes late for an earlier opening leaves the present one alone.
 */
export function useSheet<Subject = void>() {
  const [shown, setShown] = useState<Shown<Subject> | null>(null);
  const end = (opening: number, next: (now: Shown<Subject>) => Shown<Subject> | null) =>
    setShown(now => (now?.opening === opening ? next(now) : now));
  return {
    open: (subject: Subject) => setShown({ subject, opening: nextOpening(), isOpen: true }),
    show: (draw: (subject: Subject, close: () => void) => ReactNode) => {
      if (!shown) return null;
      const { subject, opening, isOpen } = shown;
      const close = () => end(opening, now => ({ ...now, isOpen: false }));
      return (
        <OpeningContext
          key={opening}
          value={{ isOpen, onSunk: () => end(opening, now => (now.isOpen ? now : null)) }}
        >
          {draw(subject, close)}
        </OpeningContext>
      );
    },
  };
}
