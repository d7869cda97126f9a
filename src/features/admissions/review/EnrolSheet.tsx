import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { admissions } from '@/client/endpoints/admissions';
import { students } from '@/client/endpoints/students';
import { utcDate } from '@/device/clock';
import { JoinedYear } from '@/features/years/joining';
import { ROLL } from '@/features/years/roll';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { FormProblem } from '@/ui/FormProblem';
import { optionsOf } from '@/ui/lists';
import { useYears } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { readApplication, type AdmissionApplication } from './application';

export interface Enrolled {
  studentId: string;
  studentNumber: string;
  /** Only now, and only with a login: the school keeps no readable copy. */
  loginPassword?: string;
}

type EnrolSheetProps = {
  application: AdmissionApplication;
  onClose: () => void;
  /** A login was issued with it: the password is to be shown before anything else. */
  onPassword: (student: Enrolled) => void;
};

/** Makes a pupil of the child. */
export function EnrolSheet({ application, onClose, onPassword }: EnrolSheetProps) {
  const { id, studentName, gradeLevel } = application;
  const [chosen, setChosen] = useState('');
  const [enrolledOn, setEnrolledOn] = useState(() => utcDate());
  const [createStudentAccount, setCreateStudentAccount] = useState(false);
  const years = useYears();
  const yearId = chosen || (years.data?.items[0]?.id ?? '');
  const place = { academicYearId: yearId, enrolledOn, createStudentAccount, sendWelcomeMessage: true };
  const enrol = useChange((sent: typeof place) => admissions.enrol<{ student: Enrolled }>(id, sent), {
    touches: [['admissions'], ...ROLL],
    lookUp: async () => {
      const { studentId } = await readApplication(id);
      return studentId && { student: { ...(await students.get(studentId)), studentId } };
    },
    done: ({ student }) => [
      `${studentName} is on the register as ${student.studentNumber}.`,
      createStudentAccount && !student.loginPassword
        ? 'A new password can be issued from their record.'
        : undefined,
    ],
    failed: 'Not enrolled',
    onDone: ({ student }) => {
      if (student.loginPassword) onPassword(student);
      onClose();
    },
    leave: ({ student }) => !student.loginPassword && router.push(path('/students', student.studentId)),
  });
  return (
    <Sheet
      onClose={onClose}
      stays={enrol.busy}
      title={`Enrol ${studentName}`}
      subtitle={`A student record, a guardian, and a place in ${gradeLevel?.name ?? 'the year group'}. It happens once.`}
      footer={<Button label="Enrol" disabled={!yearId} busy={enrol.busy} onPress={() => enrol.run(place)} />}
    >
      <FormProblem error={years.error} />
      {years.data && !yearId && <JoinedYear year={null} present={null} />}
      <SelectField
        label="Academic year"
        options={optionsOf(years.data?.items)}
        value={yearId}
        onChange={setChosen}
      />
      <DateField label="Starting on" value={enrolledOn} onChange={day => day && setEnrolledOn(day)} />
      <SwitchField
        title="Give this student a login"
        detail="A password is issued now and shown once."
        value={createStudentAccount}
        onChange={setCreateStudentAccount}
      />
    </Sheet>
  );
}
