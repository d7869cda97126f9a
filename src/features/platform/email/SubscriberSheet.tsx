/*
 * Shows one newsletter subscriber and the actions open for that person. The status decides on the
 * buttons: a pending subscriber can be sent the confirmation again, a subscribed one can be
 * unsubscribed, and one in any other status can be marked as subscribed. The record comes in as a
 * prop and is not read again here, so the changes are given `onClose` as their last step instead
 * of leaving an outdated status on the screen.
 */
import { emailAdmin, type Subscriber } from '@/client/endpoints/emailAdmin';
import { Button } from '@/ui/Button';
import { formatDateTime } from '@/ui/dates';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { languageName } from '../languages';
import { RemoveButton } from '../RemoveButton';
import { subscribersLike, touches } from './queries';
import { SUBSCRIBER_STATUS } from './words';

/**
 * Any source without an entry here is shown as "Added by hand", so a new one needs its own line to
 * be told apart.
 */
const SOURCES = new Map([
  ['WEBSITE', 'Website'],
  ['IMPORT', 'Imported'],
]);

type SubscriberSheetProps = { subscriber: Subscriber; onClose: () => void };

export function SubscriberSheet({ subscriber, onClose }: SubscriberSheetProps) {
  const { id, email, name, locale, status, source, createdAt, confirmedAt } = subscriber;
  // Kept apart from `change` so that each button shows its own progress and its own outcome.
  const resend = useChange<void>(() => emailAdmin.resendConfirmation(id), {
    touches,
    done: 'Confirmation email sent',
    failed: 'Not sent',
    onDone: onClose,
  });
  // One change serves both directions, with the wanted status given at the press. Since only one
  // of the two buttons is on the screen at a time, they can share its busy state.
  const change = useChange(
    (next: 'SUBSCRIBED' | 'UNSUBSCRIBED') => emailAdmin.updateSubscriber(id, { status: next }),
    {
      touches,
      // The second argument is the status that was asked for, so the wording does not depend on
      // what the server answers.
      done: (_, next) => (next === 'SUBSCRIBED' ? 'Subscribed again' : 'Unsubscribed'),
      failed: 'Not changed',
      onDone: onClose,
    },
  );
  return (
    <Sheet onClose={onClose} title={email} subtitle={name ?? undefined}>
      <Section>
        <Row title="Status" value={SUBSCRIBER_STATUS[status].label} />
        <Row title="Language" value={languageName(locale)} />
        <Row title="From" value={SOURCES.get(source) ?? 'Added by hand'} />
        <Row title="Joined" value={formatDateTime(createdAt)} />
        {confirmedAt && <Row title="Confirmed" value={formatDateTime(confirmedAt)} />}
      </Section>
      {status === 'PENDING' && (
        <Button
          variant="tinted"
          icon="mail"
          label="Resend confirmation"
          busy={resend.busy}
          onPress={resend.run}
        />
      )}
      {status === 'SUBSCRIBED' ? (
        <Button
          variant="tinted"
          label="Unsubscribe"
          busy={change.busy}
          onPress={() => change.run('UNSUBSCRIBED')}
        />
      ) : (
        <Button label="Mark as subscribed" busy={change.busy} onPress={() => change.run('SUBSCRIBED')} />
      )}
      <RemoveButton
        id={id}
        list={() => subscribersLike(email)}
        label="Remove from the list"
        question="Remove this address entirely?"
        message={email}
        yes="Remove"
        remove={emailAdmin.removeSubscriber}
        touches={touches}
        done="Removed from the list"
        failed="Not removed"
        onDone={onClose}
      />
    </Sheet>
  );
}
