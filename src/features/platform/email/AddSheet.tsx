/*
 * Collects pasted addresses, one language and a consent switch, and sends all three to the server
 * in one import request. The text goes up as typed, since nothing here splits or checks it, so the
 * counts that come back are what tells how it was read. They are worded for the success notice,
 * after which the sheet closes.
 */
import { useState } from 'react';
import { emailAdmin, type ImportOutcome } from '@/client/endpoints/emailAdmin';
import type { Language } from '@/client/endpoints/siteAdmin';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { dotted } from '@/ui/words';
import { LangPick } from '../LangPick';
import { touches } from './queries';

/**
 * A count of zero yields 0 instead of a phrase; the added count alone is worded even at zero. With
 * 3 added, 2 already there, 0 opted out and 3 confirmations, dotted receives "3 added", "2 already
 * there", 0 and "3 asked to confirm".
 */
const outcome = ({ added, alreadyThere, optedOut, confirmationsSent }: ImportOutcome) =>
  dotted(
    `${added} added`,
    alreadyThere && `${alreadyThere} already there`,
    optedOut && `${optedOut} had unsubscribed`,
    confirmationsSent && `${confirmationsSent} asked to confirm`,
  );

export function AddSheet({ onClose }: { onClose: () => void }) {
  const [text, setText] = useState('');
  const [locale, setLocale] = useState<Language>('en');
  // Starts off, so agreement is claimed only after somebody turns the switch on.
  const [confirmed, setConfirmed] = useState(false);
  const add = useChange<void, ImportOutcome>(
    () => emailAdmin.importSubscribers({ text, locale, confirmed }),
    {
      touches,
      done: answer => ['Subscribers added', outcome(answer)],
      failed: 'Not added',
      onDone: onClose,
    },
  );
  return (
    <Sheet
      onClose={onClose}
      holds={!!text.trim()}
      title="Add subscribers"
      subtitle="One per line, or separated by commas. “Name <address>” keeps the name."
      footer={<Button label="Add" disabled={!text.trim()} busy={add.busy} onPress={add.run} />}
    >
      <Field
        required
        label="Addresses"
        multiline
        style={{ minHeight: 140 }}
        verbatim
        keyboardType="email-address"
        value={text}
        onChangeText={setText}
      />
      <Text variant="footnote" tone="secondary">
        Their language
      </Text>
      <LangPick value={locale} onChange={setLocale} />
      <SwitchField
        title="They already agreed to hear from us"
        detail="Off: each is emailed to confirm first. Leave it off unless they really did agree."
        value={confirmed}
        onChange={setConfirmed}
      />
    </Sheet>
  );
}
