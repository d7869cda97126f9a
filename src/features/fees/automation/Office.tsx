/*
 * Shows the finance office what the bank's messages have done: a few counts, the money nobody has
 * claimed, and the receipts that were settled without a person. Office polls the board and gives
 * the loaded data to Board, which draws it and hands a tapped transaction back up through onOpen.
 * That transaction opens the link sheet, and from there it can move on to the reason sheet, which
 * sends its id with the typed reason. Both sheets are held by Office and not by the list, so a new
 * board arriving from the poll does not take them away.
 */
import { useQuery } from '@tanstack/react-query';
import { router, useIsFocused } from 'expo-router';
import type { ReactNode } from 'react';
import { path } from '@/client/adapter';
import {
  paymentAutomation,
  type AutoVerifiedPayment,
  type BankTransaction,
  type OfficeBoard,
} from '@/client/endpoints/paymentAutomation';
import { Banner } from '@/ui/Banner';
import { formatDateTime, formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { LinkSheet } from './LinkSheet';
import { TestMatch } from './TestMatch';

const EVERY_MS = 30_000;

/** What the bank’s messages have settled, and the money that still looks for its receipt. */
export function Office({ switcher }: { switcher: ReactNode }) {
  // Asks again every 30 seconds while the page has focus; losing focus disables the query and its
  // polling with it. The key starts with 'payment-automation', so invalidating that shorter key,
  // as closing the pairing sheet does, reaches this board as well.
  const board = useQuery({
    queryKey: ['payment-automation', 'office'],
    queryFn: paymentAutomation.office,
    refetchInterval: EVERY_MS,
    // Under another page nobody reads it.
    enabled: useIsFocused(),
  });
  const linking = useSheet<BankTransaction>();
  const settingAside = useSheet<BankTransaction>();
  // The key in touches is the common start of this board's key and the owner's overview key.
  // lookUp asks the server for a new board and does not use the polled one, which may be up to 30
  // seconds behind, then gives goneFrom the unclaimed list from it.
  const setAside = useChange(
    ({ id, reason }: { id: string; reason: string }) => paymentAutomation.voidTransaction(id, reason),
    {
      touches: [['payment-automation']],
      done: 'Set aside',
      about: ({ id }) => id,
      lookUp: goneFrom(async () => (await paymentAutomation.office()).unclaimed),
    },
  );
  return (
    <>
      <Screen title="Bank SMS verification" shows={[board]}>
        {switcher}
        <Reading of={board} tellsFailure>
          {data => <Board {...data} onOpen={linking.open} />}
        </Reading>
      </Screen>
      {linking.show((transaction, close) => (
        <LinkSheet
          transaction={transaction}
          onClose={close}
          onSetAside={() => {
            // The link sheet closes before the reason sheet opens, so the two are not open
            // together. The transaction is still at hand from the enclosing callback.
            close();
            settingAside.open(transaction);
          }}
        />
      ))}
      {settingAside.show(({ id, amount, payerName }, close) => (
        <ReasonSheet
          onClose={close}
          title="Set this money aside"
          about={dotted(formatBirr(amount), payerName)}
          description="For a test transfer or anything that is not a family’s fee. It leaves the unclaimed list; the record stays."
          placeholder="1 birr test payment when the phone was set up"
          confirmLabel="Set aside"
          onConfirm={reason => setAside.send({ id, reason })}
        />
      ))}
    </>
  );
}

type BoardProps = OfficeBoard & { onOpen: (transaction: BankTransaction) => void };

/**
 * Needs a loaded board. Each offline phone gets its own banner, so two offline out of three give
 * two banners. Either list may be empty and then shows a row saying so. TestMatch chooses its
 * first institution when it mounts, which works because Board is mounted only once the data are
 * there.
 */
const Board = ({ enabled, devices, counts, unclaimed, autoVerified, institutions, onOpen }: BoardProps) => (
  <>
    {!enabled && (
      <Banner title="Bank SMS verification is off." detail="The owner switches it on under Setup." />
    )}
    {devices
      .filter(({ online }) => !online)
      .map(({ id, label }) => (
        <Banner
          key={id}
          tone="caution"
          icon="phone"
          title={`${label} is offline`}
          detail="Receipts wait until it is back. Check it is on, charging and connected."
        />
      ))}
    <Section plain>
      <StatRow>
        <Stat icon="check" hue="green" label="Settled itself (30 d)" value={counts.autoVerified30d} />
        <Stat icon="hourglass" hue="blue" label="Waiting for SMS" value={counts.pending} />
      </StatRow>
      <StatRow>
        <Stat
          icon="warning"
          hue="orange"
          label="Need a person"
          value={counts.review}
          onPress={() => router.push('/finance/payments')}
        />
        <Stat icon="money" hue="amber" label="Unclaimed" value={counts.unclaimed} />
      </StatRow>
    </Section>
    <Section
      title="Money received, not claimed"
      footer="The bank says it arrived but no family has typed its transaction id. Tap one to link it to a receipt or set it aside."
    >
      <LongList items={unclaimed}>
        {transaction => (
          <Row
            sentences
            icon="money"
            hue={transaction.status === 'FLAGGED' ? 'orange' : 'amber'}
            title={formatBirr(transaction.amount)}
            detail={describe(transaction)}
            onPress={() => onOpen(transaction)}
          />
        )}
      </LongList>
      {!unclaimed.length && (
        <Row
          icon="check"
          hue="green"
          title="Nothing unclaimed"
          detail="Every payment the bank reported has been matched."
        />
      )}
    </Section>
    <Section
      title="Settled automatically"
      footer="The bank’s message agreed with the family’s receipt in every particular."
    >
      <LongList items={autoVerified}>{payment => <SettledRow {...payment} />}</LongList>
      {!autoVerified.length && <Row icon="hourglass" hue="slate" title="None yet" />}
    </Section>
    <TestMatch institutions={institutions} />
  </>
);

function describe(transaction: BankTransaction): string {
  const { institution, referenceTail, payerName, transactionTime, receivedAt, flagReason } = transaction;
  // The time the payment was made is preferred; when it is null, the time the message was received
  // stands in, so the row has a date either way.
  const when = formatDateTime(transactionTime ?? receivedAt);
  const about = `${institution} · …${referenceTail} · ${payerName ?? 'payer not given'} · ${when}`;
  // A flagged transaction carries its reason on a second line. With tail 4821, no payer and no
  // flag the text is one line: institution, …4821, 'payer not given', then the time.
  return flagReason ? `${about}\n${flagReason}` : about;
}

/**
 * Gets the payment's fields spread as props. decidedAt may be missing, and the detail then ends at
 * the reference tail. Tapping opens the receipt page of this payment, found by paymentId and not
 * by the displayed paymentNumber.
 */
function SettledRow(payment: AutoVerifiedPayment) {
  const { paymentId, student, paymentNumber, institution, referenceTail, decidedAt, amount } = payment;
  const about = `${paymentNumber} · ${institution} · …${referenceTail}`;
  return (
    <Row
      sentences
      icon="check"
      hue="green"
      title={student.name}
      detail={decidedAt ? `${about} · ${formatRelative(decidedAt)}` : about}
      value={formatBirr(amount)}
      onPress={() => router.push(path('/finance/payments', paymentId, 'receipt'))}
    />
  );
}
