import { OpenRegister } from '@/features/attendance/OpenRegister';
import { SubmittedRegister } from '@/features/attendance/SubmittedRegister';
import { useRegister } from '@/features/attendance/useRegister';
import { Reading } from '@/ui/Reading';

type ClassRegisterProps = { classId: string; date: string };

/** The register of one class and day: opened at the school, marked until it is submitted. */
export function ClassRegister({ classId, date }: ClassRegisterProps) {
  const register = useRegister(classId, date);
  return (
    <Reading of={register.opened}>
      {opened =>
        opened.session.status === 'SUBMITTED' ? (
          <SubmittedRegister key={opened.session.id} register={opened} />
        ) : (
          <OpenRegister key={opened.session.id} register={opened} {...register} />
        )
      }
    </Reading>
  );
}
