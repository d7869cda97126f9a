import { useQueryClient } from '@tanstack/react-query';
import { router, useNavigation } from 'expo-router';
import { useRef, useState } from 'react';
import { errorText } from '@/client/errorText';
import { files, learning } from '@/client/endpoints/app';
import type { ChildWork } from '@/client/endpoints/portal';
import type { PickedFile } from '@/client/files';
import { patiently } from '@/client/patiently';
import { isUnanswered, takenOnce } from '@/client/unanswered';
import { childPage } from '@/features/portal/pages';
import { useI18n } from '@/i18n/app';
import { confirm } from '@/ui/confirm';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import {
  draftOf,
  handInOf,
  holds,
  isComplete,
  isSameDraft,
  isTooLong,
  wrongFile,
  type Draft,
  type HandIn,
  type HandInFile,
} from './handIn';
import { workQuery } from './workQuery';

/** A piece of work on its way to the teacher: nothing of it is lost, and nothing is sent twice. */
export function useHandIn(studentId: string, work: ChildWork) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const navigation = useNavigation();
  // None until something is touched: until then the form follows the latest hand-in.
  const [touched, setTouched] = useState<Draft | null>(null);
  const [isUploading, setUploading] = useState(false);
  const [isHandedIn, setHandedIn] = useState(false);
  const [problem, setProblem] = useState<string | null>(null);
  /** Uploaded during this visit and in no hand-in that the school may hold. */
  const unused = useRef(new Set<string>());
  const isGone = useRef(false);
  const isAsking = useRef(false);

  const list = workQuery(studentId);
  const handedInBefore = draftOf(work);
  const draft = touched ?? handedInBefore;
  const room = Math.max(0, work.maxFiles - draft.files.length);
  const change = (next: (now: Draft) => Draft) => setTouched(now => next(now ?? handedInBefore));

  const discard = (id: string) => {
    if (unused.current.delete(id)) files.remove(id).catch(() => {});
  };

  const upload = async (picked: readonly PickedFile[]) => {
    const kept = picked.slice(0, room);
    setProblem('');
    const wrong = wrongFile(work, kept);
    if (wrong) return setProblem(t('handIn.wrongType', { name: wrong.name }));
    if (!kept.length) return;
    // From here on the form is the person's own, whatever comes from the school meanwhile.
    change(now => now);
    setUploading(true);
    try {
      for (const file of kept) {
        const { id, originalName } = await files.upload(file, { entity: 'assignment_submission' });
        unused.current.add(id);
        if (isGone.current) return discard(id);
        change(now => ({ ...now, files: [...now.files, { id, name: originalName }] }));
      }
    } catch (failure) {
      setProblem(errorText(failure, t));
    }
    setUploading(false);
  };

  const submit = async (handIn: HandIn) => {
    try {
      return await learning.submit(studentId, work.id, handIn);
    } catch (failure) {
      if (isUnanswered(failure)) unused.current.clear();
      throw failure;
    }
  };
  const [once] = useState(takenOnce<HandIn, unknown, ChildWork>);
  const sending = useChange(
    async () => {
      // Sent a second time, work that came in time could count as late.
      await once(work.id, handInOf(work, draft), {
        take: submit,
        before: async (_, first = work) => first,
        lookUp: async (handIn, before) => {
          const { items } = await list.queryFn();
          return items.find(now => now.id === work.id && holds(now, handIn, before));
        },
      });
      unused.current.clear();
      setHandedIn(true);
      // The list may be read again only later, and must not ask for it until then.
      cache.setQueryData<{ items: ChildWork[] }>(
        list.queryKey,
        known =>
          known && {
            ...known,
            items: known.items.map(item =>
              item.id === work.id ? { ...item, handedIn: true, isMissing: false } : item,
            ),
          },
      );
      await patiently(cache.invalidateQueries({ queryKey: ['portal'] }));
    },
    {
      touches: (_, wentThrough) => [['courses', studentId], ...(wentThrough ? [] : [list.queryKey])],
      leave: () => {
        if (navigation.isFocused()) {
          return router.canGoBack() ? router.back() : router.replace(childPage(studentId, 'work'));
        }
        // Another page was opened over this one meanwhile; below it the form starts afresh.
        setTouched(null);
        setHandedIn(false);
      },
    },
  );

  const send = async () => {
    if (!isComplete(work, draft)) return setProblem(t('handIn.notComplete'));
    if (isTooLong(work, draft)) return setProblem(t('handIn.tooLong'));
    // A second press may come before the question shows.
    if (isAsking.current) return;
    isAsking.current = true;
    setProblem('');
    const isSure = await confirm(t('handIn.confirm'), t('handIn.handIn'), t('common.cancel'), work.title);
    isAsking.current = false;
    if (!isSure) return;
    setProblem(null);
    sending.run();
  };

  const isChanged = isUploading || !isSameDraft(draft, handedInBefore);
  useHeldPage((isChanged || sending.busy) && !isHandedIn, {
    message: t('handIn.discardBody'),
    isBusy: sending.busy,
    onLeave: () => {
      isGone.current = true;
      [...unused.current].forEach(discard);
    },
  });

  return {
    draft,
    change,
    room,
    upload,
    isUploading,
    removeFile: ({ id }: HandInFile) => {
      change(now => ({ ...now, files: now.files.filter(file => file.id !== id) }));
      discard(id);
    },
    send: () => void send(),
    isSending: sending.busy,
    problem: problem ?? (sending.error && errorText(sending.error, t)),
    setProblem,
  };
}
