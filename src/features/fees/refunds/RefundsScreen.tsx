/*
 * Lists refunds by status and opens the sheets for asking and deciding. The chosen status is part
 * of the query, so a chip changes what is read and does not filter what is already there. A card
 * only reports which decision was pressed; the screen joins it to the refund and passes both to
 * `DecideRefund`. Rights are checked here, too, and a card without `onDecide` has no buttons.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { formatBirr } from '@/ui/money';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { DecideRefund, type Decision, type RefundMethod } from './DecideRefund';
import { REFUND_TONE, refundsQuery, type Refund } from './refund';
import { RequestRefund } from './RequestRefund';

/**
 * The first entry is the one labelled 'All' and the one the screen starts with. The others are
 * sent as they stand and put into words only for the chips.
 */
const STATUSES = ['', 'REQUESTED', 'APPROVED', 'PAID', 'REJECTED'];

/** Money going back to families: asked for by one person, approved by another. */
export function RefundsScreen() {
  const can = useCan();
  const [status, setStatus] = useState('');
  // Kept on the screen because the sheet's own state goes when it closes. After a refund paid by
  // CHEQUE, the next sheet starts with CHEQUE; the first one starts with a bank transfer.
  const [method, setMethod] = useState<RefundMethod>('BANK_TRANSFER');
  const asking = useSheet();
  // One sheet serves all three decisions. Its subject is what was given to `open`, and it is
  // spread into the props of `DecideRefund`, so the two field names here must match those props.
  const deciding = useSheet<{ refund: Refund; decision: Decision }>();
  // The status is in the query key, so each filter has its own entry in the cache, and going back
  // to an earlier one can show what was read before.
  const refunds = useQuery(refundsQuery(status));
  // Asking and deciding hang on different rights: 'finance:create' brings the floating button,
  // 'finance:approve' gives the cards their `onDecide`. Somebody with neither can still look
  // through the list.
  return (
    <>
      <Screen title="Refunds" shows={[refunds]}>
        <Text tone="secondary">
          One person asks, another approves, and it is marked paid only when the money has actually gone back.
        </Text>
        <ChipPick
          options={STATUSES.map(value => ({ value, label: value ? humanise(value) : 'All' }))}
          value={status}
          onChange={setStatus}
        />
        <Reading
          of={refunds}
          empty={{
            icon: 'refund',
            title: 'No refunds',
            detail: status ? 'None with this status.' : 'No money has been asked back.',
          }}
        >
          {({ items }) => (
            <Section plain>
              <LongList items={items}>
                {refund => (
                  <RefundCard
                    refund={refund}
                    onDecide={
                      can('finance:approve', 'FULL')
                        ? decision => deciding.open({ refund, decision })
                        : undefined
                    }
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {can('finance:create', 'FULL') && <Fab label="Ask for a refund" onPress={() => asking.open()} />}
      {asking.show((_, close) => (
        <RequestRefund onClose={close} />
      ))}
      {deciding.show((subject, close) => (
        <DecideRefund {...subject} method={method} onMethod={setMethod} onClose={close} />
      ))}
    </>
  );
}

type RefundCardProps = {
  refund: Refund;
  /** Only for those who may approve. */
  onDecide?: (decision: Decision) => void;
};

/**
 * Offers only the steps that follow from the status: REQUESTED can be approved or rejected,
 * APPROVED can be marked as paid back, PAID and REJECTED have no step left. Pressing a button
 * changes nothing yet; it opens the sheet in which the decision is confirmed.
 */
function RefundCard({ refund, onDecide }: RefundCardProps) {
  const { refundNumber, createdAt, student, payment, amount, reason, status } = refund;
  const { paidAt, method, reference, decisionNote } = refund;
  // Without `paidAt` this is falsy and the whole line is left out, even if there is a method.
  // Otherwise it has three entries, and a method or reference that is missing stays among them as
  // an empty value for `dotted` to deal with.
  const paid = paidAt && [`Paid ${formatDate(paidAt)}`, method && humanise(method), reference];
  return (
    <Card style={styles.card}>
      <View style={styles.line}>
        <Text variant="headline" style={styles.name}>
          {student.name}
        </Text>
        <Text variant="headline">{formatBirr(amount)}</Text>
      </View>
      <Text variant="footnote" tone="secondary">
        {dotted(refundNumber, formatDate(createdAt), payment && `against ${payment.paymentNumber}`)}
      </Text>
      <Text variant="callout">{reason}</Text>
      <View style={[styles.line, styles.standing]}>
        <Pill label={humanise(status)} tone={REFUND_TONE[status]} />
        {paid && (
          <Text variant="footnote" tone="secondary" style={styles.paid}>
            {dotted(...paid)}
          </Text>
        )}
      </View>
      {decisionNote && (
        <Text variant="footnote" tone="secondary">
          {`“${decisionNote}”`}
        </Text>
      )}
      {onDecide && status === 'REQUESTED' && (
        <ButtonPair>
          <Button compact variant="outline" label="Reject" onPress={() => onDecide('REJECT')} />
          <Button compact label="Approve" onPress={() => onDecide('APPROVE')} />
        </ButtonPair>
      )}
      {onDecide && status === 'APPROVED' && (
        <Button compact variant="tinted" label="Mark as paid back" onPress={() => onDecide('MARK_PAID')} />
      )}
    </Card>
  );
}

/**
 * `name` and `paid` take the width that is left, so a long text wraps beside the amount or the
 * pill and does not push it off the card. `standing` comes after `line` in the style array and so
 * replaces its `alignItems`.
 */
const styles = StyleSheet.create({
  card: { gap: space.sm, marginBottom: 10 },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  name: { flex: 1 },
  standing: { alignItems: 'center' },
  paid: { flex: 1 },
});
