/*
 * Pairs a phone in three stages on one sheet: name it, show a code, confirm. Without a ticket the
 * name form is shown; startPairing returns the ticket, which switches the sheet to Waiting and
 * starts a query that keeps asking whether the phone has paired. An ACTIVE answer replaces the
 * code with the confirmation, whatever the countdown says. The ticket lives only in this
 * component's state.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { paymentAutomation, type PairingTicket } from '@/client/endpoints/paymentAutomation';
import { presentMoment } from '@/device/clock';
import { success } from '@/device/haptics';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { QrCode } from '@/ui/QrCode';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { serverOf } from './serverOf';
import type { OwnerChanges } from './useOwnerChange';

/**
 * The full length of the progress bar in seconds. The countdown itself comes from the ticket's
 * expiresAt, so this number changes only the bar.
 */
const FULL_SECONDS = 300;
const ASK_EVERY_MS = 2500;

/** The code that pairs a phone is on this sheet and nowhere else: it is gone when the sheet has closed. */
export function PairSheet({ changes, onClose }: { changes: OwnerChanges; onClose: () => void }) {
  const cache = useQueryClient();
  const [typed, setName] = useState('Finance office phone');
  const [ticket, setTicket] = useState<PairingTicket>();
  // The trimmed name is both measured and sent: ' A ' counts as one character and keeps the button
  // disabled.
  const name = typed.trim();
  const standing = useQuery({
    queryKey: ['payment-phone', ticket?.deviceId],
    // The assertion holds because the query is enabled only once there is a ticket.
    queryFn: () => paymentAutomation.pairingStatus(ticket!.deviceId),
    enabled: !!ticket,
    retry: false,
    gcTime: 0,
    // Asks every 2.5 seconds until the status is ACTIVE or EXPIRED. Before the first answer, or
    // after a failed one, polling goes on, which is why retry can be off: the next round is the
    // retry.
    refetchInterval: ({ state }) =>
      ['ACTIVE', 'EXPIRED'].includes(state.data?.status ?? '') ? false : ASK_EVERY_MS,
  });
  const status = standing.data?.status;
  const isPaired = status === 'ACTIVE';
  useEffect(() => {
    if (isPaired) success();
  }, [isPaired]);

  // Used for every way out, paired or not. The shared key prefix marks both the overview and the
  // office board as stale, so a newly paired phone appears; the refresh is not awaited and does
  // not delay closing.
  const close = () => {
    onClose();
    void cache.invalidateQueries({ queryKey: ['payment-automation'] });
  };
  if (!ticket) {
    return (
      <Sheet
        onClose={close}
        title="Pair a payment phone"
        subtitle="Install the Zaderud Odedariro on the phone, name it here, then scan the code with that app."
        footer={
          <Button
            label="Show the code"
            disabled={name.length < 2}
            busy={changes.busy}
            onPress={() => changes.run(async () => setTicket(await paymentAutomation.startPairing(name)))}
          />
        }
      >
        <Field
          label="Name"
          required
          hint="So you can tell the phones apart."
          value={typed}
          onChangeText={setName}
        />
      </Sheet>
    );
  }
  return (
    <Sheet
      onClose={close}
      title={isPaired ? 'Phone paired' : 'Pair a payment phone'}
      footer={<Button label={isPaired ? 'Done' : 'Close'} onPress={close} />}
    >
      {isPaired ? (
        <>
          <Pill label="Paired" tone="positive" />
          <Text>
            {`${name} is paired and will start forwarding bank messages. Every owner has been told.`}
          </Text>
        </>
      ) : (
        <Waiting ticket={ticket} isExpired={status === 'EXPIRED'} />
      )}
    </Sheet>
  );
}

function Waiting({ ticket, isExpired }: { ticket: PairingTicket; isExpired: boolean }) {
  const left = useSecondsTo(ticket.expiresAt);
  const [isTyping, setTyping] = useState(false);
  // Either sign is enough: the server says EXPIRED or the local countdown reaches zero. Past this
  // point left is above zero; 125 seconds give '2:05' and a bar at about 42.
  if (isExpired || !left) {
    return <Banner tone="caution" title="The code expired." detail="Close this and show a new one." />;
  }
  return (
    <>
      <QrCode text={ticket.qr} size={220} label="The pairing code" />
      <Text>In the forwarder app, tap Scan to pair and point the camera here.</Text>
      <ProgressBar value={(left * 100) / FULL_SECONDS} />
      <Text variant="footnote" tone="secondary">
        {`Valid for ${Math.floor(left / 60)}:${String(left % 60).padStart(2, '0')} · waiting for the phone…`}
      </Text>
      {isTyping ? (
        <>
          <Text>In the forwarder app tap Type the code instead and enter:</Text>
          <Text selectable>{`Server: ${serverOf(ticket.qr)}`}</Text>
          <Text selectable>{`Code: ${ticket.code}`}</Text>
        </>
      ) : (
        <Button variant="plain" label="Can’t scan?" onPress={() => setTyping(true)} />
      )}
    </>
  );
}

/**
 * Rounded to whole seconds and never below zero, so an instant already past gives 0 and not a
 * negative countdown.
 */
const secondsTo = (instant: string) =>
  Math.max(0, Math.round((new Date(instant).getTime() - presentMoment().getTime()) / 1000));

function useSecondsTo(instant: string) {
  const [left, setLeft] = useState(() => secondsTo(instant));
  useEffect(() => {
    // Each tick measures again from the instant and does not subtract one, so late or skipped
    // ticks do not make the countdown drift.
    const clock = setInterval(() => setLeft(secondsTo(instant)), 1000);
    // Stops the timer when the code leaves the screen or the instant changes; otherwise it would
    // go on setting state.
    return () => clearInterval(clock);
  }, [instant]);
  return left;
}
