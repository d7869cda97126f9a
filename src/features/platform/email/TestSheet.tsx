/*
 * Sends a single test copy of a broadcast to one address in one language. The broadcast is saved
 * first, because the test request names it by id and carries none of its text. If that save fails,
 * no test is requested and the failure is reported as that of the test.
 */
import { useState } from 'react';
import { emailAdmin, type TestOutcome } from '@/client/endpoints/emailAdmin';
import type { Language } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { LangPick } from '../LangPick';
import { touches } from './queries';

type TestSheetProps = { lang: Language; ensureSaved: () => Promise<string>; onClose: () => void };

/** Sends one copy to somebody who looks it over. */
export function TestSheet({ lang, ensureSaved, onClose }: TestSheetProps) {
  const [to, setTo] = useState('');
  // Begins with the language passed in, then goes its own way: a choice made here changes only the
  // test copy.
  const [locale, setLocale] = useState(lang);
  // A blank address is sent as undefined rather than as an empty string, which is how the request
  // says "to myself".
  const test = useChange<void, TestOutcome>(
    async () => emailAdmin.test(await ensureSaved(), { to: to.trim() || undefined, locale }),
    {
      touches,
      // Only with the `smtp` driver is the test reported as sent; with any other the message names
      // the log it was written to.
      done: answer =>
        answer.driver === 'smtp' ? `Test sent to ${answer.to}` : `Test written to the ${answer.driver} log`,
      failed: 'Test not sent',
      onDone: onClose,
    },
  );
  return (
    <Sheet
      onClose={onClose}
      title="Send a test"
      subtitle="One copy, marked [Test]. It does not count toward the daily limit."
      footer={<Button label="Send test" busy={test.busy} onPress={test.run} />}
    >
      <Field
        label="Send to"
        hint="Leave empty to send it to yourself."
        problem={fieldProblems(test.failure).to}
        verbatim
        keyboardType="email-address"
        value={to}
        onChangeText={setTo}
      />
      <LangPick value={locale} onChange={setLocale} />
    </Sheet>
  );
}
