import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { errorText, ToldError } from '@/client/errorText';
import { FormError } from '@/client/formError';
import { accountGuard, isAccountChanged } from '@/client/http';
import { patiently } from '@/client/patiently';
import { asFirstSent, failureTitle, takenOnce, type Nothing } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { StillUnread } from '@/ui/stillAsRead';
import { dropSecondTap, nextStepWillStand, nextTapIsMeant } from '@/ui/tapped';
import { useToast } from '@/ui/toast';
import { useIsShown } from '@/ui/useIsShown';
import { useStillAsOpened, type Writes } from '@/ui/useSheet';

/** What a toast says: a title, or a title and a detail. */
export type Words = string | readonly [title: string, detail?: string];

export interface ChangeOptions<Given, Answer, Before = void> {
  /**
   * The areas that the change touches, as the beginnings of their query keys. Once it was sent, they are read again
   * however it ends: the school may have stored a change whose answer was lost. A function can tell whether it went through.
   */
  touches?: readonly QueryKey[] | ((given: Given, wentThrough: boolean) => readonly QueryKey[]);
  /** What to say when it is done. */
  done?: Words | ((answer: Answer, given: Given) => Words | undefined);
  /**
   * The title under which a toast says why it was refused; with `true` the reason stands alone. Without one the page
   * shows `error` in its form. Where no answer came, the title says that.
   */
  failed?: string | true | ((given: NoInfer<Given>) => string);
  /**
   * For a step that must not be taken twice, or is refused the second time: what the school holds of it, in place of a
   * lost answer; anything falsy where it was not done.
   */
  lookUp?: (given: NoInfer<Given>, before: NoInfer<Before>) => Promise<NoInfer<Answer> | Nothing>;
  /**
   * For a form that changes a record: what it writes of the one that its sheet was opened with. Where a colleague has
   * changed that meanwhile, the first press says so, in place of putting the old back.
   */
  writes?: Writes;
  /** What the school held before, where only that tells `lookUp` what is new. */
  before?: () => Promise<Before>;
  /** Closes the sheet, empties the form. */
  onDone?: (answer: Answer, given: Given) => void;
  /** Keeps what was asked for where it failed after its page was left. */
  keep?: (given: Given) => void;
  /** Goes to another page, as the last thing. Who has left this one meanwhile stays where they are. */
  leave?: (answer: Answer, given: Given) => void;
  /**
   * Which record a change is about, where several may be under way at once. A text that is given to `run` counts as its
   * name: a form that sends what somebody typed says `() => id`, or a corrected text would pass for another step. One that
   * is given to `send` is a reason, and names nothing.
   */
  about?: (given: Given) => string;
  /** Counts as under way until the areas that it touches have been read again. */
  waits?: boolean;
}

export interface Change<Given, Answer> {
  /** For a button: does the change, says how it went, and ignores a second press meanwhile. */
  run: (given: Given) => void;
  /** For a `ReasonSheet`, which says by itself what went wrong: fails where the change fails. */
  send: (given: Given) => Promise<Answer>;
  busy: boolean;
  isBusyWith: (subject: string) => boolean;
  /** The last press went through: the form has done its work. */
  isDone: boolean;
  /** Why the last attempt failed, for a `FormProblem`, unless a toast says so. */
  error: Error | null;
  /** The same, also where a toast has said it: for the fields that it is about. */
  failure: Error | null;
}

/**
 * A change at the school: one call that is sent, told and followed by a fresh reading of what it touched. A call that
 * finds the form unfit throws a `FormError` with the reason before it sends anything.
 */
export function useChange<Given = void, Answer = unknown, Before = void>(
  call: (given: Given) => Promise<Answer>,
  {
    touches = [],
    done,
    failed,
    lookUp,
    writes,
    before,
    onDone,
    keep,
    leave,
    about,
    waits = false,
  }: ChangeOptions<Given, Answer, Before> = {},
): Change<Given, Answer> {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const [underWay, setUnderWay] = useState<readonly string[]>([]);
  const [isDone, setDone] = useState(false);
  const [failure, setFailure] = useState<Error | null>(null);
  // A second press may come before the page has been drawn again.
  const begun = useRef(new Set<string>());
  const isShown = useIsShown();
  const stillAsOpened = useStillAsOpened();
  const [once] = useState(takenOnce<Given, Answer, Before>);

  const readAgain = (given: Given, wentThrough: boolean, onRead?: () => void) =>
    Promise.all(
      (typeof touches === 'function' ? touches(given, wentThrough) : touches)
        // Each by itself: what brings the next step may come long before the rest.
        .flatMap(queryKey => cache.getQueryCache().findAll({ queryKey }))
        .map(({ queryKey }) => cache.invalidateQueries({ queryKey, exact: true }).then(onRead)),
    );

  const send = async (given: Given, subject: string) => {
    let wasSent = true;
    let wentThrough = false;
    const stopIfAccountChanged = accountGuard();
    const nextStepStands = nextStepWillStand();
    const take = async () => {
      const saved = writes && (await stillAsOpened?.(writes));
      const { answer, isAsFirstSent } = lookUp
        ? await once(subject, given, { take: call, before, lookUp })
        : { answer: await call(given), isAsFirstSent: false };
      wentThrough = true;
      saved?.();
      const words = typeof done === 'function' ? done(answer, given) : done;
      if (isAsFirstSent) toast.info(...asFirstSent(t));
      else if (words) toast.success(...(typeof words === 'string' ? ([words] as const) : words));
      onDone?.(answer, given);
      nextStepStands();
      return answer;
    };
    const answer = await take()
      .catch(failure => {
        // The call may have looked up what became of it, and failed at that for want of an account.
        stopIfAccountChanged();
        // The next press may do all the same what somebody is being warned of: they have to read it first.
        if (failure instanceof ToldError) nextStepStands();
        else nextTapIsMeant();
        wasSent = !(failure instanceof FormError || failure instanceof StillUnread);
        throw failure;
      })
      .finally(async () => {
        // Where `onDone` has taken the page on, what is read behind it brings no other step.
        const onRead = onDone && !waits ? undefined : nextStepStands;
        const reading = wasSent ? readAgain(given, wentThrough, onRead) : undefined;
        if (waits) await patiently(reading);
      });
    if (isShown.current) leave?.(answer, given);
    return answer;
  };

  const begin = (subject: string) => {
    begun.current.add(subject);
    setUnderWay([...begun.current]);
  };
  const end = (subject: string) => {
    begun.current.delete(subject);
    setUnderWay([...begun.current]);
  };

  const run = async (given: Given) => {
    const subject = about?.(given) ?? (typeof given === 'string' ? given : '');
    if (begun.current.has(subject) || dropSecondTap()) return;
    begin(subject);
    setDone(false);
    setFailure(null);
    try {
      await send(given, subject);
      setDone(true);
    } catch (failure) {
      if (isAccountChanged(failure)) return end(subject);
      if (!isShown.current) keep?.(given);
      setFailure(failure as Error);
      const title = typeof failed === 'function' ? failed(given) : failed;
      const reason = errorText(failure, t);
      if (typeof title === 'string') toast.error(failureTitle(failure, title, t), reason);
      else if (title) toast.error(reason);
      // Nobody sees a form that was closed meanwhile, and what it asked for was not done.
      else if (!isShown.current) toast.error(failureTitle(failure, t('saving.notSent'), t), reason);
    }
    end(subject);
  };

  /** The sheet that asked may be closed meanwhile: the page shows what is under way, too. */
  const sendShown = async (given: Given) => {
    const subject = about?.(given) ?? '';
    begin(subject);
    return send(given, subject).finally(() => end(subject));
  };

  return {
    run: given => void run(given),
    send: sendShown,
    busy: underWay.length > 0,
    isBusyWith: subject => underWay.includes(subject),
    isDone,
    error: failed === undefined ? failure : null,
    failure,
  };
}
