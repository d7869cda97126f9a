/*
 * Asks for an email or other sign-in name and requests a password link for it. Once the request is
 * done, a confirmation takes the form's place, with a note for pupils without an email and a way
 * back to sign-in.
 */
import { useState } from 'react';
import { auth } from '@/client/endpoints/auth';
import { useWebT } from '@/i18n/web';
import { AuthFrame } from '@/shell/AuthFrame';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { useChange } from '@/ui/useChange';
import { Confirmation } from './Confirmation';
import { ToSignIn } from './ToSignIn';

/** Asks for a link to set a new password. */
export function ForgotPasswordScreen({ initial = '' }: { initial?: string }) {
  const webT = useWebT('auth');
  const [identifier, setIdentifier] = useState(initial);
  // Takes no argument and reads the identifier from state, so the button and the keyboard's send
  // key start the same request with the same trimmed text.
  const request = useChange(() => auth.forgotPassword({ identifier: identifier.trim() }));

  // The translated body carries markup, while the frame prints plain text, so the tags are
  // removed: "sent to <strong>abebe</strong>" becomes "sent to abebe".
  if (request.isDone) {
    return (
      <Confirmation
        icon="mail"
        title={webT('forgotSentTitle')}
        body={webT('forgotSentBody', { identifier }).replace(/<\/?strong>/g, '')}
      >
        <Banner icon="info" title={webT('pupilNoEmail')} />
        <ToSignIn variant="tinted" label={webT('backToSignIn')} />
      </Confirmation>
    );
  }
  return (
    <AuthFrame
      icon="lock"
      title={webT('forgotTitle')}
      subtitle={webT('forgotSubtitle')}
      busy={request.busy}
      foot={<ToSignIn label={webT('backToSignIn')} />}
    >
      <FormProblem error={request.error} />
      <Field
        label={webT('identifier')}
        value={identifier}
        onChangeText={setIdentifier}
        verbatim
        autoComplete="username"
        keyboardType="email-address"
        autoFocus
        returnKeyType="send"
        onSubmitEditing={() => request.run()}
      />
      <Button
        label={webT('sendLink')}
        busy={request.busy}
        disabled={!identifier.trim()}
        onPress={request.run}
      />
    </AuthFrame>
  );
}
