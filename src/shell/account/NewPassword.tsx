/*
 * Gives forms a new password typed twice, as a hook for the state and a component for the fields.
 * The form that calls the hook keeps the result, reads the values for its request and passes the
 * whole to NewPassword as "of", so both work on one state.
 */
import { useState } from 'react';
import { isUnanswered } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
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
  const [mayHold, setMayHold] = useState(false);
  // An empty repetition is no mismatch yet, so no problem shows while the first field is being
  // typed. With "abc" above, "ab" below already differs.
  const differs = !!confirmation && confirmation !== password;
  return {
    password,
    setPassword,
    confirmation,
    setConfirmation,
    differs,
    mayHold,
    /** Watches the change on its way: nobody can look up which password holds where the answer is lost. */
    sent: <Answer,>(change: Promise<Answer>) =>
      change.catch((failure: unknown) => {
        // Only a lost answer leaves it open which password holds; a refusal does not. The failure
        // is thrown again either way, or the caller would take it for a success.
        if (isUnanswered(failure)) setMayHold(true);
        throw failure;
      }),
    isReady: !!confirmation && !differs && passwordIsValid(password),
    // Also takes down the notice, which otherwise stays through later attempts.
    clear: () => {
      setPassword('');
      setConfirmation('');
      setMayHold(false);
    },
  };
}

export function NewPassword({ of, label, confirmLabel, mismatch, autoFocus }: NewPasswordProps) {
  const { t } = useI18n();
  return (
    <>
      {of.mayHold && <Banner tone="caution" title={t('saving.passwordMayHold')} />}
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
