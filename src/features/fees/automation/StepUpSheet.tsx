/*
 * Asks for the password and a code, sends both in one stepUp call and reports success through
 * onConfirmed. A refusal stays on the sheet as a banner, with the typed values kept for another
 * try.
 */
import { useState } from 'react';
import { errorText } from '@/client/errorText';
import { paymentAutomation } from '@/client/endpoints/paymentAutomation';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { needsTwoFactor } from './refusals';

type StepUpSheetProps = {
  onClose: () => void;
  onConfirmed: () => void;
};

/** The owner proves who they are. What is typed here is gone as soon as the sheet closes. */
export function StepUpSheet({ onClose, onConfirmed }: StepUpSheetProps) {
  const { t } = useI18n();
  const [password, setPassword] = useState('');
  const [typedCode, setTypedCode] = useState('');
  // Spaces are dropped before the code is measured and sent, so '123 456' becomes '123456'. Six is
  // only the lower limit, which lets longer recovery codes through.
  const code = typedCode.replace(/\s/g, '');
  const confirm = useChange(() => paymentAutomation.stepUp(password, code), { onDone: onConfirmed });
  // A refusal for want of a second factor gets its own text, because typing again cannot help
  // there; other errors get the general wording.
  const problem =
    confirm.error &&
    (needsTwoFactor(confirm.error)
      ? 'Turn on two-factor sign-in in Settings → Security first.'
      : errorText(confirm.error, t));

  // stays follows the running request, and the button needs both a password and at least six code
  // characters.
  return (
    <Sheet
      onClose={onClose}
      stays={confirm.busy}
      title="Confirm it’s you"
      subtitle="Changing how the school’s money is checked needs your password and authenticator code. It won’t ask again for ten minutes."
      footer={
        <Button
          label="Confirm"
          disabled={!password || code.length < 6}
          busy={confirm.busy}
          onPress={confirm.run}
        />
      }
    >
      {problem && <Banner tone="critical" title={problem} />}
      <Field
        label="Password"
        required
        secureTextEntry
        verbatim
        autoComplete="current-password"
        value={password}
        onChangeText={setPassword}
      />
      <Field
        label="Authenticator code"
        required
        hint="Six digits, or a recovery code."
        keyboardType="number-pad"
        autoComplete="one-time-code"
        value={typedCode}
        onChangeText={setTypedCode}
      />
    </Sheet>
  );
}
