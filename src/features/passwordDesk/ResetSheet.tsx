import { useState } from 'react';
import { people } from '@/client/endpoints/people';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';

/** Somebody whom the signed-in person may give a new password. */
export interface ResettableAccount {
  id: string;
  name: string;
  /** What they type to sign in. */
  signsInWith: string;
  roles: { label: string }[];
  /** After too many wrong guesses. */
  lockedOut: boolean;
  status: string;
}

export interface IssuedPassword {
  signsInWith: string;
  password: string;
}

type ResetSheetProps = {
  account: ResettableAccount;
  onClose: () => void;
  onIssued: (issued: IssuedPassword) => void;
};

/** Asks whether the person at the desk is who they say, and has the school make up a password for them. */
export function ResetSheet({ account, onClose, onIssued }: ResetSheetProps) {
  const [isChecked, setChecked] = useState(false);
  const reset = useChange(() => people.resetPassword<IssuedPassword>(account.id), {
    onDone: issued => {
      onClose();
      onIssued(issued);
    },
  });
  return (
    <Sheet
      onClose={onClose}
      stays={reset.busy}
      title={`Reset ${account.name}’s password`}
      footer={
        <Button label="Issue a new password" disabled={!isChecked} busy={reset.busy} onPress={reset.run} />
      }
    >
      <Text>
        A new password is generated for <Text style={{ fontWeight: '600' }}>{account.name}</Text>. Their old
        one stops working at once, and any lockout from wrong guesses is cleared.
      </Text>
      <SwitchField
        title="I have checked who this is"
        detail="A staff or student ID card, or somebody the school knows. Never over the phone."
        value={isChecked}
        onChange={setChecked}
      />
      <FormProblem error={reset.error} />
    </Sheet>
  );
}
