/*
 * Lets the office ask whether a bank message with a given transaction id has arrived. The chosen
 * institution and the trimmed id form the question; pressing Check records it and sends it, and
 * the answer is shown only while the fields still hold that same question.
 */
import { useState } from 'react';
import { errorText } from '@/client/errorText';
import {
  paymentAutomation,
  type OfficeBoard,
  type TestMatchResult,
} from '@/client/endpoints/paymentAutomation';
import { useI18n } from '@/i18n/app';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { formatRelative } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { optionsOf } from '@/ui/lists';
import { formatBirr } from '@/ui/money';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';

/** Looks whether the bank’s message about a transaction has arrived. It changes nothing. */
export function TestMatch({ institutions }: Pick<OfficeBoard, 'institutions'>) {
  const { t } = useI18n();
  // The first institution is taken on the first render only; a later change of the list does not
  // move the choice.
  const [institutionId, setInstitutionId] = useState(institutions[0]?.id ?? '');
  const [typed, setTyped] = useState('');
  const reference = typed.trim();
  // Identifies what the fields ask now. Editing either one hides the last answer, and putting the
  // old values back shows it again without a new call.
  const question = `${institutionId} ${reference}`;
  const [asked, setAsked] = useState('');
  const [result, setResult] = useState<TestMatchResult>();
  const check = useChange(() => paymentAutomation.testMatch(institutionId, reference), { onDone: setResult });
  return (
    <Card gap="md">
      <Text variant="headline">Check a transaction id</Text>
      <Text variant="subhead" tone="secondary">
        Did the bank’s message arrive? This only looks; it settles nothing.
      </Text>
      <SelectField
        label="Bank or wallet"
        value={institutionId}
        options={optionsOf(institutions)}
        onChange={setInstitutionId}
      />
      <Field
        label="Transaction id"
        placeholder="FT26305ABC12"
        autoCapitalize="characters"
        autoCorrect={false}
        value={typed}
        onChangeText={setTyped}
      />
      <Button
        variant="tinted"
        label="Check"
        disabled={!institutionId || reference.length < 4}
        busy={check.busy}
        onPress={() => {
          setAsked(question);
          // asked matches the question at once, so an earlier result has to go before the new call
          // or it would appear as the answer to the new id.
          setResult(undefined);
          check.run();
        }}
      />
      {/* Beside another number it would tell something wrong. */}
      {asked === question && check.error && <Banner tone="critical" title={errorText(check.error, t)} />}
      {asked === question && !check.error && result && <Outcome {...result} />}
    </Card>
  );
}

/**
 * Statuses with a sentence of their own. Others are shown in lower case, so FLAGGED reads 'Status:
 * flagged.'
 */
const STANDINGS: Partial<Record<string, string>> = {
  MATCHED: 'It already settled a receipt.',
  UNCLAIMED: 'Nobody has claimed it yet.',
};

/**
 * Amount, payer and time are used only when found is true. A missing payer just leaves out the
 * 'from' part of the title.
 */
const Outcome = ({ found, amount, payerName, receivedAt, status = '' }: TestMatchResult) =>
  found ? (
    <Banner
      tone="positive"
      title={`Found: ${formatBirr(amount)}${payerName ? ` from ${payerName}` : ''}`}
      detail={`Received ${formatRelative(receivedAt)}. ${STANDINGS[status] ?? `Status: ${status.toLowerCase()}.`}`}
    />
  ) : (
    <Banner
      tone="caution"
      title="No bank message with that id has arrived."
      detail="Check the phone is online, or wait a minute and try again."
    />
  );
