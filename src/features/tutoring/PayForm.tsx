/*
 * Tells a family which accounts to pay into and collects the proof: the method, a transaction
 * reference and, if they like, a photo of the receipt. The photo is uploaded as soon as it is
 * picked, and the payment then carries just the id of the stored file. Sending hands the resulting
 * booking to the desk, so the rest of the page works from the same booking. The upload has to
 * finish before the payment can go.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import {
  tutoring,
  type PackagePayment,
  type TutoringBooking,
  type TutoringPackage,
} from '@/client/endpoints/tutoring';
import { pickPhoto, uploadTo } from '@/client/files';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Fields } from '@/ui/Fields';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { bookingIf } from './steps';
import type { BookingDesk } from './useBookingDesk';
import { useTutoringWords } from './words';

type PayFormProps = { booking: TutoringBooking; month: TutoringPackage; desk: BookingDesk };

/** Where a family sends the money, and where it says that it has. */
export function PayForm({ booking, month, desk }: PayFormProps) {
  const t = useWebT('tutoring');
  const words = useTutoringWords();
  // The booking may come without payment details; the list of accounts is then empty and the form
  // still works.
  const accounts = booking.payment?.accounts ?? [];
  // Starts at the method of the first account, or TELEBIRR without one. State reads this value on
  // the first render alone, so accounts that arrive later don't move the choice.
  const [method, setMethod] = useState(accounts[0]?.method ?? 'TELEBIRR');
  const [typed, setTyped] = useState('');
  // Stays null until an upload has finished, and is sent as null when there is no receipt, so the
  // photo is optional.
  const [receiptFileId, setReceiptFileId] = useState<string | null>(null);
  // The length check and the payment both use the trimmed text: " AB1 " counts as 3 characters,
  // and the button needs at least 4.
  const reference = typed.trim();

  /** Whatever number was sent for it: one that was put right since is refused. */
  const isSent = ({ packages }: TutoringBooking) =>
    packages.some(({ id, status }) => id === month.id && ['SUBMITTED', 'PAID'].includes(status));

  // Backing out of the picker gives null, which onDone ignores, so a receipt added earlier stays
  // in place. Picking another photo replaces its id.
  const addReceipt = useChange(
    async () => {
      // The picker can also answer 'denied', a truthy string, so it needs a test of its own before
      // anything is uploaded.
      const photo = await pickPhoto('library');
      if (!photo || photo === 'denied') return null;
      return uploadTo<{ id: string }>('/files', photo, { purpose: 'tutoring-receipt' });
    },
    { failed: true, onDone: file => file && setReceiptFileId(file.id) },
  );
  // Both the payment and the look-up pass their booking through the desk. The look-up reads the
  // booking again and tests it with isSent, where this month must stand at SUBMITTED or PAID; one
  // that is still REJECTED does not pass for sent.
  const pay = useChange((payment: PackagePayment) => desk.take(tutoring.pay(booking.id, month.id, payment)), {
    lookUp: () => bookingIf(isSent, desk.take(tutoring.booking(booking.id))),
    touches: desk.touches,
    done: t('booking.checking'),
    failed: true,
  });

  return (
    <Fields closed={pay.busy} style={styles.form}>
      <Text variant="subhead">{t('booking.howTo')}</Text>
      {accounts.map(({ label, accountNumber, accountName }) => (
        <Text key={`${label} ${accountNumber}`} selectable>
          {`${label}: ${accountNumber} · ${accountName}`}
        </Text>
      ))}
      {booking.payment?.instructions && (
        <Text variant="footnote" tone="secondary">
          {booking.payment.instructions}
        </Text>
      )}
      <Segmented
        options={['TELEBIRR', 'BANK'].map(code => ({ value: code, label: words.method(code) }))}
        value={method}
        onChange={setMethod}
      />
      <Field
        required
        label={t('booking.txn')}
        autoCapitalize="characters"
        autoCorrect={false}
        maxLength={80}
        value={typed}
        onChangeText={setTyped}
      />
      <Button
        variant="tinted"
        icon={receiptFileId ? 'check' : 'camera'}
        label={t(receiptFileId ? 'booking.receipt' : 'booking.addReceipt')}
        busy={addReceipt.busy}
        onPress={addReceipt.run}
      />
      <Button
        label={t('booking.iPaid')}
        // A payment must not leave without the receipt that is still on its way.
        disabled={reference.length < 4 || addReceipt.busy}
        busy={pay.busy}
        onPress={() => pay.run({ method, reference, receiptFileId })}
      />
    </Fields>
  );
}

const styles = StyleSheet.create({ form: { gap: space.md } });
