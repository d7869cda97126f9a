import { errorText } from '@/client/errorText';
import { OpenRegister } from '@/features/attendance/OpenRegister';
import { SubmittedRegister } from '@/features/attendance/SubmittedRegister';
import { useRegister } from '@/features/attendance/useRegister';
import { useI18n } from '@/i18n/app';
import { StateView } from '@/ui/StateView';

type ClassRegisterProps = { classId: string; date: string };

/** The register of one class and day: opened at the school, marked until it is submitted. */
export function ClassRegister({ classId, date }: ClassRegisterProps) {
  const { t } = useI18n();
  const register = useRegister(classId, date);
  const { data, error, isFetching, refetch } = register.opened;
  if (data) {
    const { id, status } = data.session;
    return status === 'SUBMITTED' ? (
      <SubmittedRegister key={id} register={data} />
    ) : (
      <OpenRegister key={id} register={data} {...register} />
    );
  }
  return error && !isFetching ? (
    <StateView
      icon="warning"
      title={errorText(error, t)}
      action={{ label: t('common.retry'), onPress: refetch }}
    />
  ) : (
    <StateView loading />
  );
}
