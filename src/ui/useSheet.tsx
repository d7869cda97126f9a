import { useQuery } from '@tanstack/react-query';
import { createContext, use, useRef, useState, type ReactNode } from 'react';
import { ToldError } from '@/client/errorText';
import { isMeantAgain, isSame, lookFirst } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { OnCard } from '@/ui/Card';
import type { ReadingState } from '@/ui/Reading';

export type Opening = {
  /** The sheet is open as long as this says so, and tells when it has sunk. */
  isOpen: boolean;
  onSunk: () => void;
  /** What the sheet shows is being read anew; until then nobody changes it. */
  reading?: ReadingState<unknown>;
  /** It takes the place of one that has risen already. */
  isUp?: boolean;
  /**
   * Fails at the first press where the school holds something else now of what is written. The next press saves, and calls
   * what this gives: what differs from then on is one's own.
   */
  stillAsOpened?: (writes: Writes) => Promise<() => void>;
};

/** What a form writes of the record that its sheet was opened with. */
export type Writes = (opened: any) => unknown;

/** Where the record calls its fields as they are sent. */
export const sameFieldsAs =
  (sent: object): Writes =>
  opened =>
    Object.keys(sent).map(name => opened[name]);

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

/** For `useChange`: asks the sheet around a form whether a colleague has changed meanwhile what the form writes. */
export const useStillAsOpened = () => use(OpeningContext)?.stillAsOpened;

/** What the school holds now of something that was tapped; undefined where it is gone. */
type ReadAnew<Subject> = (subject: Subject & {}) => Promise<Subject | undefined>;

type FreshProps<Subject> = {
  opening: number;
  subject: Subject & {};
  readAnew: ReadAnew<Subject>;
  around: Opening;
  draw: (subject: Subject) => ReactNode;
};

/** Draws a sheet at once, and again with fresh fields where the school holds something else than the page has shown. */
function Fresh<Subject>({ opening, subject, readAnew, around, draw }: FreshProps<Subject>) {
  const { t } = useI18n();
  const read = async () => {
    const now = await readAnew(subject);
    if (now === undefined) throw new ToldError(t('saving.isGone'));
    return now;
  };
  const reading = useQuery({ queryKey: ['opened', opening], queryFn: read, gcTime: 0, staleTime: Infinity });
  const isOther = reading.data !== undefined && !isSame(reading.data, subject);
  /** What the last look found, and what was told. What differs soon after may be one's own, though its answer was lost. */
  const look = useRef<{ held: Subject; at: number; told: Subject[] }>(undefined);
  const stillAsOpened = async (writes: Writes) => {
    if (!look.current || isMeantAgain(look.current.at)) {
      look.current = { told: [], ...look.current, held: await lookFirst(read), at: Date.now() };
    }
    const last = look.current;
    if (![reading.data, ...last.told].some(known => isSame(writes(known), writes(last.held)))) {
      last.told.push(last.held);
      throw new ToldError(t('saving.changedMeanwhile'));
    }
    return () => {
      last.at = Infinity;
    };
  };
  return (
    <OpeningContext
      key={isOther ? 'other' : 'seen'}
      value={{ ...around, reading, isUp: isOther, stillAsOpened }}
    >
      {draw(isOther ? reading.data! : subject)}
    </OpeningContext>
  );
}

type Shown<Subject> = { subject: Subject; opening: number; isOpen: boolean };

/** Never used twice, so that an answer to an earlier opening cannot close a later one. */
let openings = 0;
const nextOpening = () => ++openings;

/**
 * A sheet about something that was tapped: `open(term)` at the button, and `show((term, close) => …)` at the end of
 * the page. Each opening starts with fresh fields, its content stays to be seen as the sheet sinks and is then
 * forgotten, and what comes late for an earlier opening leaves the present one alone.
 *
 * A sheet that changes a record is given the way to read it, `useSheet(oneOf(classes))`: what the page has shown may
 * be old, and would come back with the next save. Until the record has been read, the sheet is closed to fingers and keys.
 */
export function useSheet<Subject = void>(readAnew?: ReadAnew<Subject>) {
  const [shown, setShown] = useState<Shown<Subject> | null>(null);
  const end = (opening: number, next: (now: Shown<Subject>) => Shown<Subject> | null) =>
    setShown(now => (now?.opening === opening ? next(now) : now));
  return {
    isOpen: !!shown?.isOpen,
    open: (subject: Subject) => setShown({ subject, opening: nextOpening(), isOpen: true }),
    show: (draw: (subject: Subject, close: () => void) => ReactNode) => {
      if (!shown) return null;
      const { subject, opening, isOpen } = shown;
      const close = () => end(opening, now => ({ ...now, isOpen: false }));
      const around = { isOpen, onSunk: () => end(opening, now => (now.isOpen ? now : null)) };
      // A new record is nowhere to be read.
      if (readAnew && subject) {
        const fresh = { opening, subject, readAnew, around, draw: (now: Subject) => draw(now, close) };
        return <Fresh key={opening} {...fresh} />;
      }
      return (
        <OpeningContext key={opening} value={around}>
          {draw(subject, close)}
        </OpeningContext>
      );
    },
  };
}
