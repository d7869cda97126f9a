/*
 * Enrols the child of an application as a student. The button first goes through `useSureOfFamily`
 * with the child's name, the phone number and the family, and its callback then runs the enrolment
 * with the year, the day and the login choice held here. What follows depends on `loginPassword`:
 * when there is one it goes to the caller through `onPassword`, otherwise the student's record is
 * opened.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { admissions } from '@/client/endpoints/admissions';
import { students } from '@/client/endpoints/students';
import { useSureOfFamily } from '@/features/students/useSureOfFamily';
import { JoinedYear, useJoining } from '@/features/years/joining';
import { ROLL } from '@/features/years/roll';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { FormProblem } from '@/ui/FormProblem';
import { usePresentYear } from '@/ui/schoolYear';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';
import { familyOf, readApplication, type AdmissionApplication } from './application';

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
  const { id, studentName, gradeLevel, contactPhone: phone } = application;
  const [createStudentAccount, setCreateStudentAccount] = useState(false);
  const { data: present, error } = usePresentYear();
  // `setDay` is split off because the rest is spread onto `JoinedYear`, while the day is changed
  // by this sheet's own date field.
  const { setDay, ...joining } = useJoining(present);
  const { day: enrolledOn, year } = joining;
  // The fallback id only fills the gap until a year is known; the button is disabled for as long
  // as there is none.
  const place = {
    academicYearId: year?.id ?? '',
    enrolledOn,
    createStudentAccount,
    sendWelcomeMessage: true,
  };
  const enrol = useChange((sent: typeof place) => admissions.enrol<{ student: Enrolled }>(id, sent), {
    touches: [['admissions'], ...ROLL],
    // A `studentId` on a fresh reading of the application shows that the enrolment was written.
    // The record is then wrapped in the same shape as the answer to `enrol`, so `done`, `onDone`
    // and `leave` can treat both alike. Without an id the result is falsy and no student is
    // fetched.
    lookUp: async () => {
      const { studentId } = await readApplication(id);
      return studentId && { student: { ...(await students.get(studentId)), studentId } };
    },
    // The second sentence appears only if a login was asked for and the result holds no password.
    done: ({ student }) => [
      `${studentName} is on the register as ${student.studentNumber}.`,
      createStudentAccount && !student.loginPassword
        ? 'A new password can be issued from their record.'
        : undefined,
    ],
    failed: 'Not enrolled',
    // The password is handed over before the sheet closes, since this sheet keeps no copy of it in
    // state.
    onDone: ({ student }) => {
      if (student.loginPassword) onPassword(student);
      onClose();
    },
    // With a password in hand this gives false and does not navigate, leaving the screen to
    // whoever shows the password.
    leave: ({ student }) => !student.loginPassword && router.push(path('/students', student.studentId)),
  });
  const sure = useSureOfFamily(() => enrol.run(place), 'Not enrolled');
  return (
    <Sheet
      onClose={onClose}
      stays={enrol.busy}
      title={`Enrol ${studentName}`}
      subtitle={`A student record, a guardian, and a place in ${gradeLevel?.name ?? 'the year group'}. It happens once.`}
      footer={
        <Button
          label="Enrol"
          disabled={!year}
          busy={sure.busy || enrol.busy}
          onPress={() => sure.run([{ child: studentName, phone, family: async () => familyOf(application) }])}
        />
      }
    >
      <FormProblem error={error} />
      <JoinedYear {...joining} />
      <DateField label="Starting on" value={enrolledOn} onChange={day => day && setDay(day)} />
      <SwitchField
        title="Give this student a login"
        detail="A password is issued now and shown once."
        value={createStudentAccount}
        onChange={setCreateStudentAccount}
      />
    </Sheet>
  );
}
