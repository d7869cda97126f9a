import { useQueryClient } from '@tanstack/react-query';
import { router, useNavigation } from 'expo-router';
import { useRef, useState } from 'react';
import { errorText } from '@/client/errorText';
import { files, learning, portal } from '@/client/endpoints/app';
import type { ChildWork } from '@/client/endpoints/portal';
import type { PickedFile } from '@/client/files';
import { isUnanswered } from '@/client/unanswered';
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
  type HandInFile,
} from './handIn';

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
  /** The work as it was before a hand-in that may have arrived although no answer came. */
  const doubted = useRef<ChildWork | null>(null);
  const isGone = useRef(false);
  const isAsking = useRef(false);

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
    } finally {
      setUploading(false);
    }
  };

  const hasArrived = async (handIn: ReturnType<typeof handInOf>) => {
    const before = doubted.current;
    if (!before) return false;
    const items = await portal.work(studentId).then(
      answer => answer.items,
      () => [],
    );
    const now = items.find(({ id }) => id === work.id);
    return !!now && holds(now, handIn, before);
  };

  const sending = useChange(
    async () => {
      const handIn = handInOf(work, draft);
      try {
        // Sent a second time, work that came in time could count as late.
        if (!(await hasArrived(handIn))) await learning.submit(studentId, work.id, handIn);
      } catch (failure) {
        if (!isUnanswered(failure)) throw failure;
        unused.current.clear();
        doubted.current ??= work;
        if (!(await hasArrived(handIn))) {
          void cache.invalidateQueries({ queryKey: ['portal', 'work', studentId] });
          throw failure;
        }
      }
      doubted.current = null;
      unused.current.clear();
      setHandedIn(true);
      await cache.invalidateQueries({ queryKey: ['portal'] });
    },
    {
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
    const isSure = await confirm(t('handIn.confirm'), t('handIn.handIn'), t('common.cancel'));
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
