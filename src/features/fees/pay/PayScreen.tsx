/*
 * Takes a family's claim that it has paid at a bank: it ticks the owed periods, names day, bank
 * and reference, and may add a slip. What is read from the slip can fill in the day and the
 * reference. A press gathers all of it into one claim, checks it, asks for a yes and only then
 * sends it, the slip's file included. Sending closes the form until the family is taken back to
 * where it came from, with a notice that depends on the answer.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { finance } from '@/client/endpoints/app';
import { paymentAutomation, type FamilyPaymentOptions } from '@/client/endpoints/paymentAutomation';
import { errorText } from '@/client/errorText';
import { asFirstSent } from '@/client/unanswered';
import { daysAfter } from '@/device/clock';
import { success } from '@/device/haptics';
import { notice } from '@/device/question';
import { useChild } from '@/features/portal/child';
import { feesPage } from '@/features/portal/pages';
import type { FeePeriod } from '@/features/fees/periods/period';
import { TickRow } from '@/features/fees/periods/TickRow';
import { periodsQuery, usePeriodPayment } from '@/features/fees/periods/usePeriodPayment';
import { usePeriodSelection } from '@/features/fees/periods/usePeriodSelection';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { confirm } from '@/ui/confirm';
import { shortDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { HeldForm } from '@/ui/HeldForm';
import { money } from '@/ui/money';
import { useToday } from '@/ui/now';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { dotted, inOnePiece, listed, sentences } from '@/ui/words';
import { BankSection, LIKELY_BANK } from './BankSection';
import { lacking, wrongDay, type Claim } from './claim';
import { SlipSection } from './SlipSection';
import { useSlip, type SlipSource } from './useSlip';

/** A family tells the school what it has paid at the bank, and for which periods. */
export function PayScreen({ studentId }: { studentId: string }) {
  const { t } = useI18n();
  const reading = useQuery(periodsQuery(studentId));
  // The form does not wait for this. Until the options arrive, or if they fail, it is drawn
  // without them and the family picks from the general list of banks. An answer counts as fresh
  // for a minute.
  const { data: options } = useQuery({
    queryKey: ['payment-automation', 'families'],
    queryFn: paymentAutomation.forFamilies,
    staleTime: 60_000,
  });
  return (
    <Screen title={t('pay.title')}>
      <Reading of={reading} loading={<StateView loading />}>
        {({ periods }) => <PayForm studentId={studentId} periods={periods} options={options} />}
      </Reading>
    </Screen>
  );
}

/**
 * The claim that is checked, with the bank and the note that go along with it.
 */
type SentClaim = Claim & { bankName: string; institutionId?: string; note?: string };

/** What the slip says stands in place of what is typed, until somebody types again or the slip goes. */
type ReadableField = { typed: string; read?: string };

type PayFormProps = {
  studentId: string;
  periods: readonly FeePeriod[];
  /** Not there yet, or not to be had: families then name their bank themselves. */
  options?: FamilyPaymentOptions;
};

function PayForm({ studentId, periods, options }: PayFormProps) {
  const { t } = useI18n();
  const { child } = useChild(studentId);
  const today = useToday();
  // Both fields show what was read in preference to what was typed. Typing replaces the whole
  // object and so drops the read value.
  const [day, setDay] = useState<ReadableField>({ typed: today });
  const [number, setNumber] = useState<ReadableField>({ typed: '' });
  const paidOn = day.read ?? day.typed;
  const reference = number.read ?? number.typed;
  const [note, setNote] = useState('');
  const [otherBank, setOtherBank] = useState(LIKELY_BANK);
  // Undefined means that nobody has chosen yet, an empty text that another bank was chosen, and
  // anything else is the id of one of the school's banks.
  const [institutionId, setInstitutionId] = useState<string>();
  const [problem, setProblem] = useState('');
  const { owed, selected, total, isTicked, toggle } = usePeriodSelection(periods);
  // The statuses listed are those that a period takes on once a payment for it has reached the
  // school.
  const { pay, hasArrived } = usePeriodPayment({
    studentId,
    periods,
    send: finance.submitReceipt,
    becomes: ['PENDING', 'PAID'],
  });

  // Options that are missing or switched off give an empty list, and with it no current
  // institution.
  const institutions = options?.enabled ? options.institutions : [];
  // This must be ?? and not ||: the empty text for another bank has to survive. Undefined falls to
  // the first institution, while '' stays '' and then matches none in the search below.
  const currentId = institutionId ?? institutions[0]?.id;
  const institution = institutions.find(({ id }) => id === currentId);
  const isConfirmedBySms = !!institution?.verifiedBySms;
  // The slip may be left out only if the chosen bank is verified by SMS and the school does not
  // ask for a photo anyway. With another bank it is needed.
  const needsSlip = !isConfirmedBySms || !!options?.requireReceiptPhoto;

  const slip = useSlip({
    // Runs with no reading as well, which clears both read values and brings the typed ones back.
    onRead: reading => {
      const { reference: read, date } = reading ?? {};
      // A typed reference wins: with 'FT1' typed and 'FT2' read, 'FT1' stays. Only an empty or
      // blank field takes the read one.
      setNumber(({ typed }) => (read && !typed.trim() ? { typed, read } : { typed }));
      // The day starts as today and is never empty at first, so here a read date goes before the
      // typed one, provided that wrongDay finds nothing against it. The typed day is kept
      // underneath.
      setDay(({ typed }) => (date && !wrongDay(date, today) ? { typed, read: date } : { typed }));
    },
    onProblem: key => setProblem(t(key)),
  });

  // Works from the claim it is given and not from the form's state, so the payment matches what
  // the family agreed to.
  const send = useChange(
    async (claim: SentClaim) => {
      try {
        // The payment is made inside the callback because it needs the id of the slip's file.
        return await slip.sendWith(claim.slip ?? undefined, receiptFileId =>
          pay({
            studentId,
            instalmentIds: claim.periods.map(({ id }) => id),
            paidOn: claim.paidOn,
            reference: claim.reference.trim(),
            bankName: claim.bankName,
            institutionId: claim.institutionId,
            receiptFileId,
            note: claim.note,
          }),
        );
      } catch (failure) {
        setProblem(errorText(failure, t));
        // Thrown again after the message is set, so that useChange also learns of the failure and
        // does not take it for a success.
        throw failure;
      }
    },
    {
      touches: [['finance'], ['portal']],
      // The page that the family returns to shows the payment.
      waits: true,
      // A repeat that was answered as first sent comes before any status. After that,
      // AUTO_VERIFIED means confirmed and PENDING waits for the bank; every other answer, or none,
      // gets the plain notice of having been sent. The notices are not awaited, so the page
      // changes without waiting for them to be closed.
      leave: ({ answer, isAsFirstSent }) => {
        const status = answer?.automation?.status;
        if (isAsFirstSent) void notice(...asFirstSent(t));
        else if (status === 'AUTO_VERIFIED') {
          success();
          void notice(t('pay.confirmedTitle'), t('pay.confirmedBody'));
        } else if (status === 'PENDING') void notice(t('pay.waitingBankTitle'), t('pay.waitingBankBody'));
        else void notice(t('pay.sentTitle'), t('pay.sentBody'));
        // Without a page to go back to, the fees page replaces this one, and going back cannot
        // lead to a form already sent.
        if (router.canGoBack()) router.back();
        else router.replace(feesPage(studentId));
      },
    },
  );

  const yes = t(isConfirmedBySms ? 'pay.confirmPay' : 'pay.send');
  // The order matters: the check comes first, so that nobody is asked to confirm an incomplete
  // claim, and sending needs a yes.
  const press = async () => {
    // What is asked about is what is sent, whatever arrives while the question stands.
    const claim: SentClaim = {
      periods: selected,
      paidOn,
      reference,
      slip: slip.slip?.file ?? null,
      needsSlip,
      bankName: institution?.name ?? otherBank,
      institutionId: institution?.id,
      note: note.trim() || undefined,
    };
    const missing = lacking(claim, today);
    // Also wipes the message of an earlier attempt when nothing is lacking any more.
    setProblem(missing ? t(missing) : '');
    if (missing) return;
    const what = dotted(child?.firstName, listed(selected.map(({ label }) => label)), money(total));
    if (await confirm(t('pay.confirm'), yes, t('common.cancel'), what)) send.run(claim);
  };
  // Wraps a handler so that a message about the old input goes away as soon as the input changes.
  // The comma after the type parameter keeps the parser from reading it as a tag in a TSX file.
  const clearing =
    <Given,>(action: (given: Given) => unknown) =>
    (given: Given) => {
      setProblem('');
      action(given);
    };

  // Being done still counts as sending. Otherwise the refreshed periods, no longer owed, would
  // swap the form for one of the two views below before the family has left the page.
  const isSending = send.busy || send.isDone;
  // The periods show that a payment has come in although this form is not sending, so the form
  // gives way to the same words as after a success.
  if (hasArrived && !isSending) {
    const detail = sentences(t('saving.hasArrived'), t('pay.sentBody'));
    return <StateView icon="check" title={t('pay.sentTitle')} detail={detail} />;
  }
  // Tested after the arrival, since a payment that has arrived can also leave nothing owed, and
  // that case deserves its own message.
  if (!owed.length && !isSending) return <StateView icon="check" title={t('pay.nothingOwed')} />;
  return (
    <HeldForm isSent={isSending}>
      <Fields closed={isSending} style={{ gap: 32 }}>
        <Text tone="secondary">{t('pay.intro')}</Text>
        <OwedPeriods periods={owed} isTicked={isTicked} onToggle={clearing(toggle)} />
        {selected.length > 0 && (
          <Section footer={t('pay.exact')}>
            <Row title={t('pay.total')} value={money(total)} />
          </Section>
        )}
        <PaidOn value={paidOn} today={today} onChange={typed => setDay({ typed })} />
        <BankSection
          institutions={institutions}
          current={institution}
          onInstitution={clearing(setInstitutionId)}
          otherBank={otherBank}
          onOtherBank={name => {
            setOtherBank(name);
            // The school's own banks may be read only now, and would take its place.
            setInstitutionId('');
          }}
        />
        <Field
          label={t('pay.reference')}
          hint={t(isConfirmedBySms ? 'pay.referenceAuto' : 'pay.referenceHint')}
          placeholder="FT26291XXXXX"
          autoCapitalize="characters"
          autoCorrect={false}
          maxLength={120}
          value={reference}
          onChangeText={typed => setNumber({ typed })}
        />
        <SlipSection
          slip={slip.slip}
          remove={slip.remove}
          isNeeded={needsSlip}
          total={total}
          onPick={clearing((source: SlipSource) => slip.pick(source))}
        />
        <Field label={t('pay.note')} multiline maxLength={1000} value={note} onChangeText={setNote} />
      </Fields>
      <View style={{ gap: space.md }}>
        {!!problem && (
          <Text variant="subhead" tone="critical" role="alert">
            {problem}
          </Text>
        )}
        <Button
          label={send.busy && isConfirmedBySms ? t('pay.checking') : yes}
          busy={isSending}
          onPress={() => void press()}
        />
        {/* A photograph takes a minute on a weak line. */}
        {send.busy && slip.slip && (
          <Text variant="footnote" tone="secondary" style={{ textAlign: 'center' }}>
            {t('handIn.uploading')}
          </Text>
        )}
      </View>
    </HeldForm>
  );
}

type OwedPeriodsProps = {
  periods: readonly FeePeriod[];
  isTicked: (period: FeePeriod) => boolean;
  onToggle: (period: FeePeriod) => void;
};

/** What the school has asked for besides the fees comes first: it can be paid on its own. */
function OwedPeriods({ periods, isTicked, onToggle }: OwedPeriodsProps) {
  const { t, locale } = useI18n();
  // Shared by both sections. A period with a charge gets an icon and the word for an extra where a
  // fee shows its academic year.
  const draw = (period: FeePeriod) => {
    const { id, label, charge, academicYear, dueDate, remaining } = period;
    const due = t('family.due', { date: inOnePiece(shortDate(dueDate, locale)) });
    return (
      <TickRow
        key={id}
        icon={charge ? 'sparkles' : undefined}
        hue={charge ? 'orange' : undefined}
        title={label}
        detail={`${charge ? t('pay.extra') : academicYear.label} · ${due}`}
        value={money(remaining)}
        isTicked={isTicked(period)}
        onPress={() => onToggle(period)}
      />
    );
  };
  // The two filters are opposites, so each period lands in exactly one section and keeps its order
  // there. A section without periods is not drawn.
  const extras = periods.filter(({ charge }) => charge);
  const fees = periods.filter(({ charge }) => !charge);
  return (
    <>
      {extras.length > 0 && (
        <Section title={t('pay.extras')} footer={t('pay.extrasHint')}>
          {extras.map(draw)}
        </Section>
      )}
      {fees.length > 0 && (
        <Section title={t('family.periods')} footer={t('pay.choose')}>
          {fees.map(draw)}
        </Section>
      )}
    </>
  );
}

/**
 * Ten characters, both the most that the field accepts and the length at which a day is checked.
 */
const LONGEST_DAY = 'YYYY-MM-DD'.length;

type PaidOnProps = { value: string; today: string; onChange: (day: string) => void };

/**
 * Keeps no state of its own. The field and the chips share one value, so a chip fills the field,
 * and a typed day equal to today's is the value of that chip. For '2024-05' no problem is shown;
 * the check starts with the tenth character.
 */
function PaidOn({ value, today, onChange }: PaidOnProps) {
  const { t } = useI18n();
  // A day that is still being typed is not wrong yet.
  const wrong = value.length === LONGEST_DAY && wrongDay(value, today);
  return (
    <View style={{ gap: space.md }}>
      <Field
        label={t('pay.paidOn')}
        hint={t('pay.dateHint', { example: today })}
        problem={wrong ? t(wrong) : undefined}
        placeholder="YYYY-MM-DD"
        keyboardType="numbers-and-punctuation"
        autoCorrect={false}
        maxLength={LONGEST_DAY}
        value={value}
        onChangeText={onChange}
      />
      <ChipPick
        accent
        options={[
          { value: today, label: t('pay.today') },
          { value: daysAfter(today, -1), label: t('pay.yesterday') },
        ]}
        value={value}
        onChange={onChange}
      />
    </View>
  );
}
