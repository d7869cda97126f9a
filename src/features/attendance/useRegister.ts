import { useMutation, useMutationState, useQuery, useQueryClient } from '@tanstack/react-query';
import { errorText } from '@/client/errorText';
import { attendance } from '@/client/endpoints/app';
import { notice } from '@/device/question';
import { useI18n } from '@/i18n/app';
import { marksToSend, type ClassRegister, type Marks } from '@/features/attendance/register';

interface Attempt {
  register: ClassRegister;
  marks: Marks;
  submit: boolean;
}

/** The register of a class and day: opens it at the school and saves the marks there. */
export function useRegister(classId: string, date: string) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const queryKey = ['register', classId, date];
  const attempts = { mutationKey: queryKey, exact: true };

  // Others may save the same register, so none is kept for later: it is asked for each time it is shown, and
  // then not again under the marks that somebody is setting.
  const opened = useQuery({
    queryKey,
    queryFn: () => attendance.open<ClassRegister>(classId, date),
    retry: false,
    gcTime: 0,
    staleTime: Infinity,
  });

  const { mutate: save } = useMutation({
    mutationKey: queryKey,
    mutationFn: ({ register, marks, submit }: Attempt) =>
      attendance.save<ClassRegister>(register.session.id, {
        marks: marksToSend(register.roster, marks),
        submit,
      }),
    gcTime: Infinity,
    onSuccess: async (stored, { submit }) => {
      // An opening that is still under way knows the register only as it was before.
      await cache.cancelQueries({ queryKey });
      cache.setQueryData(queryKey, stored);
      cache.removeQueries({ queryKey, type: 'inactive' });
      if (submit) cache.invalidateQueries({ queryKey: ['me', 'worklist'] });
      notice(t(submit ? 'register.sent' : 'register.saved'));
    },
    onError: error => {
      notice(errorText(error, t));
    },
  });

  const [underWay] = useMutationState({
    filters: { ...attempts, status: 'pending' },
    select: ({ state }) => (state.variables as Attempt).submit,
  });

  return {
    opened,
    save,
    isSubmitting: underWay === true,
    isKeeping: underWay === false,
    /** The marks that the school was sent last and has not confirmed, as after a lost connection. */
    unconfirmedMarks: (): Marks | undefined => {
      const last = cache.getMutationCache().findAll(attempts).at(-1)?.state;
      return last && last.status !== 'success' ? (last.variables as Attempt).marks : undefined;
    },
    isSaving: () => cache.isMutating(attempts) > 0,
  };
}
