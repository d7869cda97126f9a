/*
 * Runs a password reset through useChange, whose isDone, busy and error decide what the page
 * shows. An empty token brings up PasteToken, and the token it hands back switches the page to the
 * password fields. Those fields and the request share the one object from useNewPassword.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { auth } from '@/client/endpoints/auth';
import { useWebT } from '@/i18n/web';
import { NewPassword, useNewPassword } from '@/shell/account/NewPassword';
import { AuthFrame } from '@/shell/AuthFrame';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { useChange } from '@/ui/useChange';
import { Confirmation } from './Confirmation';
import { PasteToken } from './PasteToken';
import { ToSignIn } from './ToSignIn';

/** Sets a new password with the link that was asked for. */
export function ResetPasswordScreen({ token: initial = '' }: { token?: string }) {
  const webT = useWebT('auth');
  // Read on the first render only; afterwards PasteToken is what changes it.
  const [token, setToken] = useState(initial);
  const next = useNewPassword();
  // The request goes through next.sent, and useChange waits on what that returns, not on the bare
  // call. The function takes no arguments, so reset.run can be given to the button directly.
  const reset = useChange(() =>
    next.sent(auth.resetPassword({ token, password: next.password, confirmPassword: next.confirmation })),
  );

  // Tested ahead of the token, which stays set once the change is done and would otherwise keep
  // the fields on show.
  if (reset.isDone) {
    return (
      <Confirmation title={webT('resetDoneTitle')} body={webT('resetDoneBody')}>
        <ToSignIn variant="filled" label={webT('signIn')} />
      </Confirmation>
    );
  }
  // FormProblem gets reset.error without a condition, above fields that stay usable after a
  // failure. The new-link action uses replace, so going back doesn't return to this page.
  return (
    <AuthFrame
      icon="lock"
      title={webT('resetTitle')}
      subtitle={webT('resetSubtitle')}
      busy={reset.busy}
      foot={<ToSignIn label={webT('backToSignIn')} />}
    >
      {!token ? (
        <PasteToken what="reset link" onToken={setToken} />
      ) : (
        <>
          <FormProblem
            error={reset.error}
            action={{ label: 'Ask for a new link', onPress: () => router.replace('/forgot-password') }}
          />
          <NewPassword
            of={next}
            label={webT('newPassword')}
            confirmLabel={webT('confirmPassword')}
            mismatch={webT('passwordsDoNotMatch')}
            autoFocus
          />
          <Button
            label={webT('setPassword')}
            busy={reset.busy}
            disabled={!next.isReady}
            onPress={reset.run}
          />
        </>
      )}
    </AuthFrame>
  );
}
