/*
 * Shows one charge with its bills and offers what its status allows. A single query reads the
 * charge, and its status picks the parts: a draft can be changed, sent or deleted, a sent charge
 * can be sent to newcomers, reminded about or cancelled, and a cancelled one only shows its
 * figures and families. Each action goes through useChange, which is given the call, the query
 * keys it touches and, for all but reminders, a lookUp that finds out from the school whether the
 * change took place. Sending is shared by the draft and the sent charge through useSend.
 */
import { useQuery, type UseQueryResult } from '@tanstack/react-query';
import { router, type Href } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { path } from '@/client/adapter';
import { finance } from '@/client/endpoints/finance';
import { reminderInDoubt, remindAbout } from '@/features/fees/remindAbout';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ChipPick } from '@/ui/Chip';
import { confirm } from '@/ui/confirm';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { stillAsRead } from '@/ui/stillAsRead';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import {
  AUDIENCES,
  BILL_STANDING,
  CHARGE_STATUS,
  chargesQuery,
  kindAndDue,
  type ChargeBill,
  type FeeCharge,
} from './charge';
import { ChargeSheet } from './ChargeSheet';

/**
 * FeeCharge alone has the counts in progress; the single bills come with the reading of one charge
 * and are needed for the list of families and for counting withdrawn ones.
 */
type WholeCharge = FeeCharge & { bills: ChargeBill[] };

/**
 * A key prefix and not a whole key: the charge and its count of newcomers both sit under it.
 */
const touches = [['finance']];

/** One extra payment: who has paid it, and what can be done about the others. */
export function ChargeScreen({ id }: { id: string }) {
  const reading = useQuery({
    queryKey: ['finance', 'charge', id],
    queryFn: () => finance.charge<WholeCharge>(id),
  });
  return (
    <Screen title={reading.data?.name ?? ''} shows={[reading]}>
      <Reading of={reading} loading={<StateView loading />}>
        {charge => (
          <>
            <Head charge={charge} />
            <Asked {...charge} />
            {charge.status === 'DRAFT' && <DraftActions charge={charge} reading={reading} />}
            {charge.status === 'SENT' && <SentActions charge={charge} />}
            {charge.status !== 'DRAFT' && <Families {...charge} />}
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * A draft gets no figures, since nobody has been billed. When a cancelled charge has no reason,
 * trim removes the space that would otherwise stand before the fixed sentence.
 */
function Head({ charge }: { charge: FeeCharge }) {
  const { amount, status, cancelReason, progress } = charge;
  return (
    <>
      <View style={styles.head}>
        <View style={styles.amount}>
          <Text variant="largeTitle">{formatBirr(amount)}</Text>
          <Text variant="subhead" tone="secondary">
            {kindAndDue(charge, ' · per pupil · due ')}
          </Text>
        </View>
        <Pill {...CHARGE_STATUS[status]} />
      </View>
      {status === 'CANCELLED' && (
        <Banner
          tone="caution"
          title="Cancelled"
          detail={`${cancelReason ?? ''} Unpaid bills were withdrawn; money received was kept.`.trim()}
        />
      )}
      {status !== 'DRAFT' && (
        <StatRow>
          <Stat
            icon="check"
            hue="green"
            label="Paid"
            value={`${progress.paid}/${progress.billed}`}
            detail={formatBirr(progress.collected)}
          />
          <Stat icon="clock" hue="orange" label="To check" value={progress.pending} />
          <Stat icon="warning" hue="rose" label="Not paid" value={progress.unpaid} />
        </StatRow>
      )}
    </>
  );
}

const Asked = ({ audience, audienceNames, sentAt, description }: FeeCharge) => (
  <Section title="What families were asked">
    <Row
      sentences
      title="Who it is for"
      detail={
        audience === 'SCHOOL' ? 'The whole school' : `${AUDIENCES[audience]}: ${audienceNames.join(', ')}`
      }
    />
    <Row title="Sent" detail={sentAt ? formatDate(sentAt) : 'Not yet'} />
    {description && <Row sentences title="Note to families" detail={description} />}
  </Section>
);

/** Bills everybody it is for who has no bill yet: all of them the first time, later those who have joined since. */
const useSend = <Read,>({ id, progress }: FeeCharge, basis: UseQueryResult<Read>) => {
  // The basis is what the person decided on: the charge itself for a draft, the count of newcomers
  // for one already sent. It is checked before the call, so a rejection there means nobody is
  // billed on the strength of an outdated page.
  const checkAndSend = async () => {
    await stillAsRead(basis, 'What is asked, or of whom, has changed meanwhile. Please look at it again.');
    return finance.sendCharge<{ created: number }>(id);
  };
  return useChange(checkAndSend, {
    touches,
    // Tells from the number of bills whether the sending took place. If the page was drawn with 40
    // billed and the school now reports 43, created is 3; with no increase the answer is false, so
    // the sending is not taken as done. The progress compared with must therefore be the one from
    // before the sending.
    lookUp: async () => {
      const now = await finance.charge<FeeCharge>(id);
      const created = now.progress.billed - progress.billed;
      return created > 0 && { created };
    },
    // Zero is a valid answer here and not a failure: the call went through, but everybody already
    // had a bill.
    done: ({ created }) =>
      created
        ? [
            `Sent to ${plural(created, 'family', 'families')}`,
            'They see it on their fees page and have been told.',
          ]
        : ['Nobody new to bill', 'Everyone it is for has already been billed.'],
    failed: 'Not sent',
    // A second tap on the old page would be told that nobody was billed.
    waits: true,
  });
};

type DraftActionsProps = { charge: WholeCharge; reading: UseQueryResult<WholeCharge> };

/**
 * Sending and deleting shut each other out: while one is busy, the button for the other is
 * disabled. Changing is also disabled during a send, because the sheet would be editing a draft
 * that is just being billed.
 */
function DraftActions({ charge, reading }: DraftActionsProps) {
  const editing = useSheet<FeeCharge>(({ id }) => finance.charge(id));
  const send = useSend(charge, reading);
  const discard = useChange(() => finance.discardCharge(charge.id), {
    touches: [['finance', 'charges']],
    failed: 'Not deleted',
    // The list of the charge's own year is what shows whether the draft is gone, for when the
    // answer to the deletion is not known.
    lookUp: () => goneFrom(chargesQuery(charge.academicYearId))(charge),
    // The list that the person returns to holds it no more.
    waits: true,
    // Opened directly, the page has nothing to go back to. Then the list replaces it, so that
    // going back cannot lead to the deleted draft.
    leave: () => (router.canGoBack() ? router.back() : router.replace('/finance/charges' as Href)),
  });
  const ask = async () => {
    if (await confirm('Delete this draft?', 'Delete', 'Keep it', charge.name)) discard.run();
  };
  return (
    <View style={styles.actions}>
      <Button
        icon="send"
        label="Send to families"
        busy={send.busy}
        disabled={discard.busy}
        onPress={send.run}
      />
      <ButtonPair>
        <Button variant="tinted" label="Change" disabled={send.busy} onPress={() => editing.open(charge)} />
        <Button
          variant="destructive"
          label="Delete draft"
          busy={discard.busy}
          disabled={send.busy}
          onPress={() => void ask()}
        />
      </ButtonPair>
      {editing.show((draft, close) => (
        <ChargeSheet editing={draft} onClose={close} />
      ))}
    </View>
  );
}

/**
 * Offers what can still be done once families have been billed. The count of newcomers has its own
 * query, so the other actions can be used before it arrives.
 */
function SentActions({ charge }: { charge: WholeCharge }) {
  const { id, name, progress } = charge;
  const cancelling = useSheet();
  const newcomers = useQuery({
    queryKey: ['finance', 'charge', id, 'newcomers'],
    queryFn: () => finance.previewSavedCharge<{ students: number }>(id),
  });
  // Counts as none while the reading is under way or has failed, so the send button appears only
  // after the school has named at least one pupil without a bill.
  const joined = newcomers.data?.students ?? 0;
  const send = useSend(charge, newcomers);
  // The call is wrapped in remindAbout under the charge's id, the same id that reminderInDoubt is
  // asked about before the next reminder.
  const remind = useChange(() => remindAbout([id], () => finance.remindCharge<{ reminded: number }>(id)), {
    touches,
    done: ({ reminded }) => `${plural(reminded, 'family', 'families')} reminded`,
    failed: 'Not sent',
  });
  // The name and any doubt about an earlier reminder are joined with a full stop; where there is
  // no doubt, filter drops the empty part and the name stands alone.
  const ask = async () => {
    const message = [name, reminderInDoubt([id])].filter(Boolean).join('. ');
    if (await confirm(`Remind ${progress.unpaid} families?`, 'Remind', 'Not now', message)) remind.run();
  };
  return (
    <View style={styles.actions}>
      {joined > 0 && (
        <Button
          icon="send"
          label={`Send to ${plural(joined, 'new pupil')}`}
          busy={send.busy}
          onPress={send.run}
        />
      )}
      <ButtonPair>
        <Button
          variant="tinted"
          icon="bell"
          label={`Remind ${progress.unpaid} not paid`}
          disabled={!progress.unpaid}
          busy={remind.busy}
          onPress={() => void ask()}
        />
        <Button variant="destructive" label="Cancel payment" onPress={() => cancelling.open()} />
      </ButtonPair>
      {cancelling.show((_, close) => (
        <CancelSheet id={id} name={name} onClose={close} />
      ))}
    </View>
  );
}

/**
 * Asks for a reason before cancelling. The typed text is kept as it is, but the trimmed one is
 * measured and sent, so three spaces do not count as a reason.
 */
function CancelSheet({ id, name, onClose }: { id: string; name: string; onClose: () => void }) {
  const [typed, setTyped] = useState('');
  const reason = typed.trim();
  const cancel = useChange((why: string) => finance.cancelCharge<{ cancelled: number }>(id, why), {
    touches,
    about: () => id,
    // Reads the charge again and rebuilds the answer that the call would have given, counting the
    // bills that stand as CANCELLED. The status decides, not the count: a cancelled charge with no
    // withdrawn bills gives { cancelled: 0 }, which is an object and so still counts as found.
    lookUp: async () => {
      const { status, bills } = await finance.charge<WholeCharge>(id);
      const cancelled = bills.filter(({ standing }) => standing === 'CANCELLED').length;
      return status === 'CANCELLED' && { cancelled };
    },
    done: ({ cancelled }) => ['Payment cancelled', `${plural(cancelled, 'unpaid bill')} withdrawn.`],
    failed: 'Not cancelled',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={`Cancel ${name}?`}
      subtitle="Every unpaid bill is withdrawn. Money already received is kept; a receipt waiting to be checked is left for you."
      footer={
        <Button
          variant="destructive"
          label="Cancel payment"
          disabled={reason.length < 3}
          busy={cancel.busy}
          onPress={() => cancel.run(reason)}
        />
      }
    >
      <Field label="Why" required atLeast={3} maxLength={500} value={typed} onChangeText={setTyped} />
    </Sheet>
  );
}

/**
 * Lists the bills, narrowed by the chosen chip; the empty value stands for all of them. A bill
 * whose standing has no chip, such as CANCELLED, appears under All alone, so the other three
 * counts can add up to less than the first. A standing without an entry in BILL_STANDING is shown
 * by its raw name.
 */
function Families({ bills, progress }: WholeCharge) {
  const [standing, setStanding] = useState('');
  const shown = bills.filter(bill => !standing || bill.standing === standing);
  const chips = [
    { value: '', label: `All · ${bills.length}` },
    { value: 'UNPAID', label: `Not paid · ${progress.unpaid}` },
    { value: 'PENDING', label: `To check · ${progress.pending}` },
    { value: 'PAID', label: `Paid · ${progress.paid}` },
  ];
  return (
    <View style={styles.actions}>
      <ChipPick options={chips} value={standing} onChange={setStanding} />
      <Section title="Families">
        {shown.length ? (
          <LongList items={shown} keyOf={({ invoiceId }) => invoiceId}>
            {bill => (
              <Row
                sentences
                title={bill.student.name}
                detail={
                  [bill.gradeLevel, bill.section].filter(Boolean).join(' ') || bill.student.studentNumber
                }
                accessory={<Pill {...(BILL_STANDING[bill.standing] ?? { label: bill.standing })} />}
                onPress={() => router.push(path('/finance/invoices', bill.invoiceId))}
              />
            )}
          </LongList>
        ) : (
          <Row title="Nobody here" />
        )}
      </Section>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  amount: { flex: 1, gap: 2 },
  actions: { gap: space.md },
});
