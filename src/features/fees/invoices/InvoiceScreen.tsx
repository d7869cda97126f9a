/*
 * Shows one invoice with its lines, totals and payments, and offers the steps that its status and
 * the user's rights allow. The outer screen reads the invoice and handles loading and failure; the
 * inner part works everything out from the loaded object and keeps no copy of it. A draft can be
 * issued with or without a notice, an owed invoice can take a payment, and one that isn't settled
 * can be waived or, while nothing is paid, cancelled. Payment and settlement each open a sheet
 * over the page.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { finance } from '@/client/endpoints/finance';
import { printPage } from '@/device/paper';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { formatBirr, invoiceStatusLabel } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { isOwed, periodOf, totalsOf, type Invoice } from './invoice';
import { INVOICE_TONE } from './invoiceTone';
import { printedInvoice } from './printedInvoice';
import { RecordPayment } from './RecordPayment';
import { SettleSheet, type Settlement } from './SettleSheet';

/**
 * Settled means closed by a decision, so PAID is not among these. A settled invoice shows its
 * reason in a banner and loses both the payment button and the settling card.
 */
const isSettled = ({ status }: Invoice) => ['WAIVED', 'CANCELLED'].includes(status);

/** One invoice, and what the office can do about it. */
export function InvoiceScreen({ id }: { id: string }) {
  const invoice = useQuery({
    queryKey: ['finance', 'invoice', id],
    // The key above starts with 'finance', the same prefix that issuing names in its touches, so a
    // key with another beginning would fall outside it.
    queryFn: () => finance.invoice<Invoice>(id),
  });
  return (
    <Screen title={invoice.data?.invoiceNumber ?? ''} shows={[invoice]}>
      <Reading of={invoice} loading={<StateView loading />} failed="No such invoice">
        {found => <OneInvoice id={id} invoice={found} />}
      </Reading>
    </Screen>
  );
}

function OneInvoice({ id, invoice }: { id: string; invoice: Invoice }) {
  // Three different rights are asked for below: create for taking a payment, update for issuing
  // and approve for settling. They are tested apart, so a user may see one of these steps without
  // the others.
  const can = useCan();
  const payment = useSheet();
  // The function reads the invoice anew by its id and keeps the action that was chosen, so the
  // settlement can rest on the present amounts and not on those the page was drawn with.
  const settling = useSheet<Settlement>(async ({ action }) => ({
    action,
    invoice: await finance.invoice<Invoice>(id),
  }));
  const { status, student, section, gradeLevel, issueDate, dueDate, lines, payments } = invoice;
  const isDraft = status === 'DRAFT';
  // A draft and a settled invoice are ruled out separately, whatever isOwed says of their amounts:
  // nobody has been billed for the one, and the other has been closed. All four conditions have to
  // hold before the button appears.
  const takesPayment = can('finance:create', 'FULL') && isOwed(invoice) && !isDraft && !isSettled(invoice);

  return (
    <>
      <View style={styles.head}>
        <Text tone="secondary" style={styles.who}>
          {`${student.name} · ${section ?? gradeLevel ?? 'no class'}`}
        </Text>
        <Pill label={invoiceStatusLabel(status)} tone={INVOICE_TONE[status]} />
      </View>
      {isDraft && (
        <Banner
          tone="caution"
          title="This is still a draft."
          detail="Nobody has been billed and no family can see it."
        />
      )}
      {isSettled(invoice) && (
        <Banner
          title={`This invoice was ${status.toLowerCase()}.`}
          detail={invoice.settleReason ?? undefined}
        />
      )}
      {isDraft && can('finance:update', 'FULL') && <IssueButtons id={id} />}
      <ButtonPair>
        <Button
          variant="outline"
          icon="print"
          label="Print"
          onPress={() => void printPage(printedInvoice(invoice)).catch(() => {})}
        />
        {takesPayment && <Button icon="money" label="Record a payment" onPress={() => payment.open()} />}
      </ButtonPair>
      <Section
        title={periodOf(invoice)}
        footer={`Issued ${formatDate(issueDate)} · due ${formatDate(dueDate)}`}
      >
        {lines.map(line => (
          <Row
            key={line.id}
            title={line.description}
            detail={humanise(line.category)}
            value={formatBirr(line.lineTotal)}
          />
        ))}
        {totalsOf(invoice).map(([label, amount]) => (
          <Row key={label} title={label} value={formatBirr(amount)} />
        ))}
      </Section>
      {payments.length > 0 && (
        <Section
          title="Paid against this invoice"
          footer="Only money that has actually arrived is counted here."
        >
          {payments.map(({ allocationId, paymentNumber, method, paidOn, status: standing, amount }) => (
            <Row
              key={allocationId}
              icon="money"
              hue={standing === 'COMPLETED' ? 'green' : 'amber'}
              title={paymentNumber}
              detail={`${humanise(method)} · ${formatDate(paidOn)} · ${humanise(standing)}`}
              value={formatBirr(amount)}
            />
          ))}
        </Section>
      )}
      {can('finance:approve', 'FULL') && !isSettled(invoice) && (
        <SettleCard invoice={invoice} onChoose={settling.open} />
      )}
      {payment.show((_, close) => (
        <RecordPayment studentId={student.id} studentName={student.name} onClose={close} />
      ))}
      {settling.show((settlement, close) => (
        <SettleSheet id={id} {...settlement} onClose={close} />
      ))}
    </>
  );
}

/**
 * Becomes the yes or no that is sent with the issue request: 'told' sends true, 'quietly' sends
 * false.
 */
type Notice = 'quietly' | 'told';

/**
 * Both buttons share one change, so the invoice can't be issued quietly and with a notice at the
 * same time from here. The chosen notice is remembered only to know which button to draw as busy.
 */
function IssueButtons({ id }: { id: string }) {
  const [chosen, choose] = useState<Notice>();
  const issue = useChange((notice: Notice) => finance.issueInvoice(id, notice === 'told'), {
    // Either way it is the same step: after a lost answer each button looks whether it was taken.
    about: () => id,
    touches: [['finance']],
    // The first argument, the answer, isn't needed: the wording depends on the button that was
    // pressed.
    done: (_, notice) => [
      'Issued',
      notice === 'told' ? 'The family has been told.' : 'Issued without a notice, as you asked.',
    ],
    failed: 'It was not issued',
    // Any status other than DRAFT counts as the step having been taken, because an invoice that
    // has left the draft state can't be issued again as one. Reading the invoice afresh matters
    // here, as the page may still hold the draft.
    lookUp: async () => (await finance.invoice<Invoice>(id)).status !== 'DRAFT',
    // A second press on the old page would be told that it was not issued.
    waits: true,
  });
  // While the request runs, the pressed button is busy and the other is disabled. After "Issue and
  // tell", for instance, 'told' equals the chosen notice and turns busy, and "Issue quietly" can't
  // be pressed. When nothing runs, both flags are false, whatever was chosen before.
  const button = (notice: Notice) => ({
    busy: issue.busy && notice === chosen,
    disabled: issue.busy && notice !== chosen,
    // The choice is set along with the run, so that the busy state appears on the button that was
    // pressed and not on the one from an earlier try.
    onPress: () => {
      choose(notice);
      issue.run(notice);
    },
  });
  return (
    <ButtonPair>
      <Button variant="outline" label="Issue quietly" {...button('quietly')} />
      <Button label="Issue and tell" {...button('told')} />
    </ButtonPair>
  );
}

type SettleCardProps = { invoice: Invoice; onChoose: (settlement: Settlement) => void };

/**
 * Waiving is offered whatever has been paid, cancelling only while nothing has. The paid amount
 * goes through Number before the comparison, so a text of "0.00" counts as nothing paid, while
 * "150.00" leaves only the waiver.
 */
function SettleCard({ invoice, onChoose }: SettleCardProps) {
  // Returns a press handler for one action. It hands over the invoice as it is on the page, so the
  // sheet has amounts to start from.
  const choose = (action: Settlement['action']) => () => onChoose({ action, invoice });
  return (
    <Card style={styles.settle}>
      <Text variant="footnote" tone="secondary">
        Collecting less than was billed is a decision, and it is recorded as one.
      </Text>
      <ButtonPair>
        <Button variant="outline" label="Waive the balance" onPress={choose('WAIVE')} />
        {Number(invoice.paidAmount) === 0 && (
          <Button variant="outline" label="Cancel it" onPress={choose('CANCEL')} />
        )}
      </ButtonPair>
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  who: { flex: 1 },
  settle: { gap: space.md },
});
