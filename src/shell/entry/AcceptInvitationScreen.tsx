/*
 * Turns an invitation token into an account in three stages: get a token, check it with the
 * server, then fill in the form. The token comes from the route or from a pasted link and is held
 * in state; clearing it leads back to pasting. `NewAccount` is mounted only once the invitation
 * has loaded, so it can start from the invited person's names. If the outcome of sending is
 * unclear, the invitation is looked up again, and a refusal is read as proof that the account
 * exists.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { auth } from '@/client/endpoints/auth';
import { errorText } from '@/client/errorText';
import { isUnanswered } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { NewPassword, useNewPassword } from '@/shell/account/NewPassword';
import { AuthFrame } from '@/shell/AuthFrame';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { FormProblem } from '@/ui/FormProblem';
import { useChange } from '@/ui/useChange';
import { Confirmation } from './Confirmation';
import { PasteToken } from './PasteToken';
import { ToSignIn } from './ToSignIn';

/**
 * Only the names are certain to be there. Without a school name the title falls back to SET_UP,
 * and without an email the subtitle is CONFIRM alone.
 */
interface InvitationDetails {
  firstName: string;
  lastName: string;
  email?: string | null;
  schoolName?: string | null;
}

const SET_UP = 'Set up your account';
const CONFIRM = 'Confirm your details and choose a password.';

/** Makes an account from a school's invitation. */
export function AcceptInvitationScreen({ token: initial = '' }: { token?: string }) {
  const { t } = useI18n();
  const [token, setToken] = useState(initial);
  // The token is part of the key, so a different link gets its own result. Retries are off, so a
  // refused invitation is reported after one request instead of after several with pauses in
  // between.
  const invitation = useQuery({
    queryKey: ['invitation', token],
    queryFn: () => auth.invitation<InvitationDetails>(token),
    enabled: !!token,
    retry: false,
  });
  const foot = <ToSignIn label="Sign in" />;

  // Has to come before the pending test: a disabled query without data also counts as pending, so
  // an empty token would otherwise leave the page checking for good.
  if (!token) {
    return (
      <AuthFrame icon="mail" title={SET_UP} subtitle={CONFIRM} foot={foot}>
        <PasteToken what="invitation" onToken={setToken} />
      </AuthFrame>
    );
  }
  if (invitation.isPending) return <AuthFrame icon="mail" title="Checking your invitation" />;
  // Tests the data and not the error, because a failed refetch keeps what was loaded before. A
  // form that is already open therefore stays open.
  if (!invitation.data) {
    return (
      <AuthFrame icon="warning" title="This invitation cannot be used" foot={foot}>
        <Banner
          tone="critical"
          title={errorText(invitation.error, t)}
          detail="Ask your administrator to send a new invitation."
        />
        <Button variant="tinted" label="Paste a different link" onPress={() => setToken('')} />
      </AuthFrame>
    );
  }
  // The form copies the names into its state on mount alone; the key makes a different token start
  // a new form instead of keeping the previous person's entries.
  return <NewAccount key={token} token={token} invitation={invitation.data} />;
}

/** An invitation that was good a moment ago, and is refused now, has made its account. */
const isSpent = (token: string) =>
  auth.invitation(token).then(
    () => false,
    failure => {
      // Without an answer nothing is known about the invitation, so the failure is passed on
      // instead of being taken for a refusal. Any other failure counts as spent, and an invitation
      // that still loads counts as not yet used.
      if (isUnanswered(failure)) throw failure;
      return true;
    },
  );

function NewAccount({ token, invitation }: { token: string; invitation: InvitationDetails }) {
  // The invited names are a starting point that can be edited. They are trimmed when checked and
  // when sent, so a name of blanks keeps the button disabled; a blank phone is sent as undefined.
  const [firstName, setFirstName] = useState(invitation.firstName);
  const [lastName, setLastName] = useState(invitation.lastName);
  const [phone, setPhone] = useState('');
  const next = useNewPassword();
  // `lookUp` can rely on a refusal because this form is shown only after the same token has loaded
  // successfully.
  const accept = useChange(auth.acceptInvitation<unknown>, { lookUp: () => isSpent(token) });

  if (accept.isDone) {
    return (
      <Confirmation title="Your account is ready" body="Sign in with the email your invitation was sent to.">
        <ToSignIn variant="filled" label="Sign in" />
      </Confirmation>
    );
  }
  const { schoolName, email } = invitation;
  return (
    <AuthFrame
      title={schoolName ? `Join ${schoolName}` : SET_UP}
      subtitle={email ? `Invited as ${email}. ${CONFIRM}` : CONFIRM}
      busy={accept.busy}
      foot={<ToSignIn label="Sign in" />}
    >
      <FormProblem error={accept.error} />
      <FieldPair>
        <Field label="First name" value={firstName} onChangeText={setFirstName} autoComplete="given-name" />
        <Field label="Last name" value={lastName} onChangeText={setLastName} autoComplete="family-name" />
      </FieldPair>
      <Field
        label="Phone (optional)"
        hint="Ethiopian mobile, for example 0911234567."
        value={phone}
        onChangeText={setPhone}
        keyboardType="phone-pad"
        autoComplete="tel"
      />
      <NewPassword
        of={next}
        label="Password"
        confirmLabel="Confirm password"
        mismatch="The two passwords do not match"
      />
      <Button
        label="Create my account"
        busy={accept.busy}
        disabled={!firstName.trim() || !lastName.trim() || !next.isReady}
        onPress={() =>
          accept.run({
            token,
            firstName: firstName.trim(),
            lastName: lastName.trim(),
            phone: phone.trim() || undefined,
            password: next.password,
            confirmPassword: next.confirmation,
          })
        }
      />
    </AuthFrame>
  );
}
