import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { auth } from '@/client/endpoints/auth';
import { useWebT } from '@/i18n/web';
import { AuthFrame } from '@/shell/AuthFrame';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { FormProblem } from '@/ui/FormProblem';
import { Confirmation } from './Confirmation';
import { ToSignIn } from './ToSignIn';

/** Asks for a link to set a new password. */
export function ForgotPasswordScreen({ initial = '' }: { initial?: string }) {
  const webT = useWebT('auth');
  const [identifier, setIdentifier] = useState(initial);
  const request = useMutation({
    mutationFn: () => auth.forgotPassword({ identifier: identifier.trim() }),
  });
  const send = () => request.isPending || request.mutate();

  if (request.isSuccess) {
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
      foot={<ToSignIn label={webT('backToSignIn')} />}
    >
      <FormProblem error={request.error} />
      <Field
        label={webT('identifier')}
        value={identifier}
        onChangeText={setIdentifier}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="username"
        keyboardType="email-address"
        autoFocus
        returnKeyType="send"
        onSubmitEditing={send}
      />
      <Button
        label={webT('sendLink')}
        busy={request.isPending}
        disabled={!identifier.trim()}
        onPress={send}
      />
    </AuthFrame>
  );
}
