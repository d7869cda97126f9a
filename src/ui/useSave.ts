import { useQueryClient, type QueryKey } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { ToldError } from '@/client/errorText';
import { accountGuard, ApiError } from '@/client/http';
import { patiently } from '@/client/patiently';
import { asFirstSent, isMeantAgain, isSame, takenOnce, type Taken } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { forgetSending, leftBehindBy, noteSending } from '@/ui/leftBehind';
import { itemsOf, type List, type ListQuery } from '@/ui/schoolLists';
import { useToast } from '@/ui/toast';
import { useChange, type Change, type ChangeOptions } from '@/ui/useChange';
import { sameFieldsAs, useStillAsOpened, type Writes } from '@/ui/useSheet';

/** What is told and done afterwards, as in `useChange`, gets what was sent. */
type Afterwards<Sent, Answer> = Pick<ChangeOptions<Sent, Answer>, 'done' | 'onDone' | 'leave' | 'waits'>;

interface AddOptions<Item, Sent, Added, Given> extends Afterwards<Sent, Added | Item> {
  touches?: readonly QueryKey[];
  failed?: string | true;
  keep?: () => void;
  /** Where the record stands at the school, or will stand. */
  list: ListQuery<Item> | ((sent: Sent) => ListQuery<Item>);
  /** People see the list beside the form, as in a conversation: what stands there needs no further word. */
  inSight?: boolean;
  /** The same may well be sent again after a while, as a visit to the clinic. Anything else is one record, however late. */
  recurs?: boolean;
  /** What is sent. A form that is found wanting throws a `FormError` here. */
  body: (given: Given) => Sent;
  add: (sent: Sent) => Promise<Added>;
  /** Whether something new in the list is what was sent. It tells apart whatever `about` does. */
  isIt: (item: Item, sent: Sent) => boolean;
  /** What it is about, such as a pupil's id: what is sent about another one is no correction, and may stand beside it. */
  about?: (sent: Sent) => string;
}

type SaveOptions<Item, Sent, Added, Given> = AddOptions<Item, Sent, Added, Given> &
  (
    | {
        /** Changes the record, also one that an earlier attempt has added before somebody corrected the form. */
        update: ((id: string, sent: Sent) => Promise<Added>) | undefined;
        /** Of the record that is changed; a new one has none. Without `update` it would be added once more. */
        id?: string;
        /** As in `useChange`, where it has other names in the record than in what is sent. */
        writes?: Writes;
      }
    | { update?: undefined; id?: undefined; writes?: undefined }
  );

interface Saved<Sent, Answer> extends Taken<Answer> {
  sent: Sent;
}

/** How old a list may be when a form is opened. */
const FRESH_MS = 60_000;
/** Nobody can leave the form meanwhile, and each attempt on a silent line takes a minute: they press again instead. */
const retry = false;

/** What stood there before. A correction may be looked for in another list than what was sent first. */
interface Known {
  lists: readonly string[];
  ids: readonly string[];
}

/** The school has it, and says that it cannot be changed: it is closed, gone on its way or somebody else's. */
const isFixed = (failure: unknown) =>
  failure instanceof ApiError && [403, 404, 405, 409].includes(failure.statusCode);

/**
 * Saves what a form says: a new record is added once, also where the answer is lost and the form is corrected before the
 * next press; one that has an `id` is changed.
 */
export function useSave<Item extends { id: string }, Sent, Added, Given = void>({
  list,
  inSight = false,
  recurs = false,
  id,
  writes,
  body,
  add,
  update,
  isIt,
  about = () => '',
  done,
  onDone,
  leave,
  ...options
}: SaveOptions<Item, Sent, Added, Given>): Change<Given, Added | Item> {
  const cache = useQueryClient();
  const toast = useToast();
  const { t } = useI18n();
  const stillAsOpened = useStillAsOpened();
  const listFor = (sent: Sent) => (typeof list === 'function' ? list(sent) : list);
  const [once] = useState(takenOnce<Sent, Added | Item, Known>);
  const [openedAt] = useState(Date.now);
  const [leftBehind] = useState(() => leftBehindBy(cache));
  /** An old list is read while somebody fills in the form, so that the save need not wait for it. */
  const readOldList = useEffectEvent(() => {
    if (id || typeof list === 'function' || !cache.getQueryData(list.queryKey)) return;
    void cache.prefetchQuery({ ...list, retry, staleTime: FRESH_MS });
  });
  useEffect(() => readOldList(), []);

  /** What was added since an older reading, here or by a colleague, would pass for what is sent. */
  const withPresent = async (
    listed: ListQuery<Item>,
    known: Known = { lists: [], ids: [] },
  ): Promise<Known> => {
    const name = JSON.stringify(listed.queryKey);
    if (known.lists.includes(name)) return known;
    const present = await cache.fetchQuery({
      ...listed,
      retry,
      staleTime: Date.now() - openedAt + FRESH_MS,
    });
    return { lists: [...known.lists, name], ids: [...known.ids, ...itemsOf(present).map(item => item.id)] };
  };

  const hasArrived = () => {
    const [title, detail] = [t('saving.hasArrived'), t('saving.asFirstSentDetail')];
    return typeof options.failed === 'string'
      ? new ToldError(detail, title)
      : new ToldError(`${title} ${detail}`);
  };

  /**
   * What a closed form has sent may have arrived. Whether other words correct it or are something else, and whether the
   * same are meant once more after a while, only the person can say: they are told, and the next press sends.
   */
  const heldFromBefore = async (name: string, sent: Sent, seen: readonly string[]) => {
    const earlier = leftBehind.get(name);
    if (!earlier) return;
    const stopIfAccountChanged = accountGuard();
    const isAgain = isSame(earlier.sent, sent);
    await (isAgain ? earlier.end : patiently(earlier.end));
    stopIfAccountChanged();
    const held = (await earlier.lookUp()) as Item | undefined;
    stopIfAccountChanged();
    leftBehind.delete(name);
    forgetSending(name);
    if (!held || seen.includes(held.id)) return;
    if (isAgain && !(recurs && isMeantAgain(earlier.lostAt))) return held;
    throw hasArrived();
  };

  const save = async (given: Given): Promise<Saved<Sent, Added | Item>> => {
    const sent = body(given);
    if (id && update) {
      const saved = await stillAsOpened?.(writes ?? sameFieldsAs(sent as object));
      const answer = await update(id, sent);
      saved?.();
      return { sent, answer, isAsFirstSent: false };
    }
    const listed = listFor(sent);
    const name = JSON.stringify([listed.queryKey, about(sent)]);
    const shown = inSight ? cache.getQueryData<List<Item>>(listed.queryKey) : undefined;
    const seen = itemsOf(shown ?? []).map(item => item.id);
    const held = await heldFromBefore(name, sent, seen);
    if (held) return { sent, answer: held, isAsFirstSent: !inSight };
    const lookUp = async (attempt: Sent, { ids }: Known) =>
      itemsOf(await listFor(attempt).queryFn()).find(
        item => !ids.includes(item.id) && !seen.includes(item.id) && isIt(item, attempt),
      );
    let known: Known;
    const taken = await once(about(sent), sent, {
      take: () =>
        noteSending(name, { sent, list: listed.queryKey, lookUp: () => lookUp(sent, known) }, add(sent)),
      before: async (_, first) => (known = await withPresent(listed, first)),
      lookUp,
      hasArrived: recurs ? hasArrived : undefined,
      correct: async earlier =>
        update?.((earlier as Item).id, sent).then(
          // An update may well be answered without a word.
          updated => updated ?? earlier,
          failure => {
            if (isFixed(failure)) return undefined;
            throw failure;
          },
        ),
    });
    forgetSending(name);
    return { sent, ...taken };
  };

  const change = useChange(save, {
    ...options,
    done: ({ answer, sent, isAsFirstSent }) => {
      if (!isAsFirstSent) return typeof done === 'function' ? done(answer, sent) : done;
      toast.info(...asFirstSent(t));
    },
    onDone: ({ answer, sent }) => onDone?.(answer, sent),
    leave: ({ answer, sent }) => leave?.(answer, sent),
  });
  return { ...change, send: given => change.send(given).then(({ answer }) => answer) };
}
