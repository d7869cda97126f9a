import { useState } from 'react';
import { Field } from '@/ui/Field';
import { passwordIsValid, PasswordRules } from './PasswordRules';

interface NewPasswordProps {
  /** What `useNewPassword` gives. */
  of: ReturnType<typeof useNewPassword>;
  label: string;
  confirmLabel: string;
  mismatch: string;
  autoFocus?: boolean;
}

/** A new password and its repetition, as far as they are typed. */
export function useNewPassword() {
  const [password, setPassword] = useState('');
  const [confirmation, setConfirmation] = useState('');
  const differs = !!confirmation && confirmation !== password;
  return {
    password,
    setPassword,
    confirmation,
    setConfirmation,
    differs,
    isReady: !!confirmation && !differs && passwordIsValid(password),
    clear: () => {
      setPassword('');
      setConfirmation('');
    },
  };
}

export function NewPassword({ of, label, confirmLabel, mismatch, autoFocus }: NewPasswordProps) {
  return (
    <>
      <Field
        label={label}
        value={of.password}
        onChangeText={of.setPassword}
        secureTextEntry
        autoComplete="new-password"
        autoFocus={autoFocus}
      />
      <PasswordRules value={of.password} />
      <Field
        label={confirmLabel}
        value={of.confirmation}
        onChangeText={of.setConfirmation}
        secureTextEntry
        autoComplete="new-password"
        problem={of.differs ? mismatch : undefined}
      />
    </>
  );
}
