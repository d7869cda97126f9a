/*
 * Issues a login or a new password to one pupil, with an optional email address. The button stays
 * disabled until the user confirms the pupil's identity with the switch. On success the sheet
 * closes and the result goes to the parent; on failure any problem with the email is shown at its
 * field.
 */
import { useState } from 'react';
import { students, type StudentDetail } from '@/client/endpoints/students';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { fullName } from '@/ui/names';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useChange } from '@/ui/useChange';

export interface IssuedLogin {
  /** Only now: the school keeps no readable copy. */
  password: string;
  /** An earlier password has stopped working. */
  reissued: boolean;
}

/**
 * The parent must take the password from onIssued, because this sheet keeps no copy and has closed
 * by then.
 */
type LoginSheetProps = {
  student: StudentDetail;
  onClose: () => void;
  onIssued: (login: IssuedLogin) => void;
};

/** Gives a pupil a login, or a new password for the one they have. */
export function LoginSheet({ student, onClose, onIssued }: LoginSheetProps) {
  const { id, studentNumber, login } = student;
  // Starts empty even for a pupil who already has a login.
  const [email, setEmail] = useState('');
  // Lives only as long as this sheet, so a newly mounted one asks for the check again.
  const [isChecked, setChecked] = useState(false);
  // An empty address is sent as null. The button trims first, so "  " becomes "" and then null,
  // not a blank address.
  const issue = useChange(
    (address: string) => students.issueLogin<IssuedLogin>(id, { email: address || null }),
    {
      touches: [['student', id], ['guardians']],
      // Optional because a student record may come without a login part.
      writes: (now: StudentDetail) => now.login?.hasLogin,
      failed: 'No login issued',
      onDone: issued => {
        // Closing comes first, so the parent can show the password without this sheet in the way.
        onClose();
        onIssued(issued);
      },
    },
  );
  return (
    <Sheet
      onClose={onClose}
      stays={issue.busy}
      title={login?.hasLogin ? 'Issue a new password' : 'Give this student a login'}
      subtitle={`${fullName(student)}\nThey sign in with their student number, ${studentNumber}.`}
      footer={
        <Button
          label="Issue a password"
          disabled={!isChecked}
          busy={issue.busy}
          onPress={() => issue.run(email.trim())}
        />
      }
    >
      <Field
        label="Email address (optional)"
        hint="Only if the student really has one."
        keyboardType="email-address"
        verbatim
        value={email}
        problem={fieldProblems(issue.failure).email}
        onChangeText={setEmail}
      />
      <SwitchField
        title="I have checked who this is"
        detail="Their student ID card, or a guardian the school knows. A new password signs them out everywhere."
        value={isChecked}
        onChange={setChecked}
      />
    </Sheet>
  );
}
