/*
 * Takes the user from a reset token to a new password in up to three views: pasting the link,
 * choosing the password, and the confirmation. The token comes from the prop or from PasteToken,
 * and its presence decides which of the first two shows. useNewPassword holds what is typed,
 * NewPassword edits it, and the mutation reads it when the button is pressed.
 */
import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { auth } from '@/client/endpoints/auth';
import { errorText } from '@/client/errorText';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { NewPassword, useNewPassword } from '@/shell/account/NewPassword';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { AuthFrame, Confirmation, ToSignIn } from './AuthFrame';
import { PasteToken } from './PasteToken';

/** Sets a new password with the link that was asked for. */
export function ResetPassword({ token: initial = '' }: { token?: string }) {
  const { t } = useI18n();
  const webT = useWebT('auth');
  // The prop only seeds the state: a different token passed on a later render is not picked up.
  const [token, setToken] = useState(initial);
  const next = useNewPassword();
  // Takes no variables; token and passwords come from the render in which the button was pressed.
  const reset = useMutation({
    mutationFn: () =>
      auth.resetPassword({ token, password: next.password, confirmPassword: next.confirmation }),
  });

  // Comes before the token check, because the token is still set after success.
  if (reset.isSuccess) {
    return (
      <Confirmation title={webT('resetDoneTitle')} body={webT('resetDoneBody')}>
        <ToSignIn variant="filled" label={webT('signIn')} />
      </Confirmation>
    );
  }
  // A failure leaves the fields in place below the banner, so the same token can be tried again.
  // Asking for a new link replaces this page in the history instead of stacking on it.
  return (
    <AuthFrame
      icon="lock"
      title={webT('resetTitle')}
      subtitle={webT('resetSubtitle')}
      foot={<ToSignIn label={webT('backToSignIn')} />}
    >
      {!token ? (
        <PasteToken what="reset link" onToken={setToken} />
      ) : (
        <>
          {reset.isError && (
            <Banner
              tone="critical"
              title={errorText(reset.error, t)}
              action={{ label: 'Ask for a new link', onPress: () => router.replace('/forgot-password') }}
            />
          )}
          <NewPassword
            of={next}
            label={webT('newPassword')}
            confirmLabel={webT('confirmPassword')}
            mismatch={webT('passwordsDoNotMatch')}
            autoFocus
          />
          <Button
            label={webT('setPassword')}
            busy={reset.isPending}
            disabled={!next.isReady}
            onPress={() => reset.mutate()}
          />
        </>
      )}
    </AuthFrame>
  );
}
