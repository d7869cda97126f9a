import { useMutation, useMutationState, useQuery, useQueryClient } from '@tanstack/react-query';
import { errorText } from '@/client/errorText';
import { attendance } from '@/client/endpoints/app';
import { ApiError } from '@/client/http';
import { patiently } from '@/client/patiently';
import { isUnanswered } from '@/client/unanswered';
import { notice } from '@/device/question';
import { ErrorCode } from '@/domain/errorCodes';
import { useI18n } from '@/i18n/app';
import type { MarksOnScreen } from '@/features/attendance/marksOnScreen';
import { marksToSend, recordedMarks, type ClassRegister } from '@/features/attendance/register';
import { useIsShown } from '@/ui/useIsShown';

interface Attempt {
  register: ClassRegister;
  marks: MarksOnScreen;
  submit: boolean;
}

async function save({ register, marks, submit }: Attempt, read: () => Promise<ClassRegister>) {
  // The office may have marked somebody since this register was opened.
  const { roster } = await read();
  marks.begin(recordedMarks(roster));
  let stored: ClassRegister;
  // What was tapped while a save was under way goes after it.
  do {
    const sent = marks.now();
    stored = await attendance.save<ClassRegister>(register.session.id, {
      marks: marksToSend(roster, sent),
      submit,
    });
    // Whatever this answer is, it doesn't say that the school has the marks.
    if (!stored?.session) throw new ApiError(0, 'NETWORK', 'offline');
    marks.confirm(sent);
  } while (!submit && !marks.areConfirmed());
  return stored;
}

/** The register of a class and day: opens it at the school and saves the marks there. */
export function useRegister(classId: string, date: string) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const queryKey = ['register', classId, date];
  const attempts = { mutationKey: queryKey, exact: true };
  const open = () => attendance.open<ClassRegister>(classId, date);
  /** Signing out ends every attempt; what it still hears then is nobody's any more. */
  const isSaving = () => cache.isMutating(attempts) > 0;
  const isShown = useIsShown();
  /** Whoever looks at another class by then hears which one it is about. */
  const tell = (words: string, { register }: Attempt) =>
    notice(words, isShown.current ? undefined : register.section.name);

  // Others may save the same register, so none is kept for later: it is asked for each time it is shown, and
  // then not again under the marks that somebody is setting.
  const opened = useQuery({
    queryKey,
    queryFn: open,
    retry: false,
    gcTime: 0,
    staleTime: Infinity,
  });

  const { mutate } = useMutation({
    mutationKey: queryKey,
    mutationFn: async (attempt: Attempt) => {
      try {
        return await save(attempt, open);
      } catch (error) {
        const { marks, submit } = attempt;
        if (!isSaving() || !leavesDoubt(error)) throw error;
        let held: ClassRegister | undefined;
        await patiently(open().then(register => (held = register)));
        if (!held) throw error;
        const recorded = recordedMarks(held.roster);
        marks.begin(recorded);
        marks.confirm(recorded);
        if (held.session.status === 'SUBMITTED' || (!submit && marks.areConfirmed())) return held;
        throw error;
      }
    },
    onSuccess: async (stored, attempt) => {
      const { marks, submit } = attempt;
      // An opening that is still under way knows the register only as it was before.
      await cache.cancelQueries({ queryKey });
      cache.setQueryData(queryKey, stored);
      cache.removeQueries({ queryKey, type: 'inactive' });
      const isSubmitted = submit || stored.session.status === 'SUBMITTED';
      if (isSubmitted) cache.invalidateQueries({ queryKey: ['me', 'worklist'] });
      cache.invalidateQueries({ queryKey: ['attendance'] });
      // A colleague may have submitted other marks before.
      const isOurs = submit && marks.areConfirmed();
      tell(t(isOurs ? 'register.sent' : isSubmitted ? 'register.submittedNote' : 'register.saved'), attempt);
    },
    onError: (error, attempt) => {
      if (isSaving()) tell(errorText(error, t), attempt);
    },
  });

  const [underWay] = useMutationState({
    filters: { ...attempts, status: 'pending' },
    select: ({ state }) => (state.variables as Attempt).submit,
  });

  return {
    opened,
    save: (attempt: Attempt) => {
      if (!isSaving()) mutate(attempt);
    },
    isSubmitting: underWay === true,
    isKeeping: underWay === false,
  };
}

/** Whether the school may hold what was sent all the same, now or from an earlier try. */
const leavesDoubt = (error: unknown) =>
  isUnanswered(error) ||
  (error instanceof ApiError && error.errorCode === ErrorCode.ATTENDANCE_ALREADY_MARKED);
