/*
 * Reduces what is typed to a bare code and opens the page under /verify for it.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';

/** Where anybody who holds a paper from a school types the code that is printed on it. */
export function VerifyScreen() {
  const [typed, setTyped] = useState('');
  // Only A–Z and 0–9 are kept, so the spaces of the printed groups do no harm: "A1B2 C3D4" becomes
  // "A1B2C3D4". The field goes on showing the text as typed.
  const code = typed.replace(/[^A-Z0-9]/g, '');
  // The keyboard's go key calls this too, even while the button is disabled, so an empty code has
  // to stop here.
  const check = () => code && router.push(path('/verify', code));
  return (
    <Screen title="Check a document" gap="lg">
      <Text variant="callout" tone="secondary">
        Enter the code printed on the report card or letter — beside the QR code on a card, or at the foot of
        a letter. You will be shown what the school recorded, so you can compare it with the document in front
        of you.
      </Text>
      <Field
        label="Verification code"
        placeholder="A1B2 C3D4 E5F6"
        letters="capital"
        returnKeyType="go"
        value={typed}
        onChangeText={setTyped}
        onSubmitEditing={check}
      />
      <Button icon="shield" label="Check it" disabled={!code} onPress={check} />
    </Screen>
  );
}
