/*
 * Follows one broadcast through its sending: overall figures on top, the recipients page by page
 * below. The record is asked for again every few seconds while it is SENDING, and both parts are
 * drawn from that same record. New figures also change the key of the recipients query, so the
 * rows are fetched again along with them. Retrying and stopping are offered only in the states
 * where they apply.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { emailAdmin, type EmailBroadcast, type RecipientStatus } from '@/client/endpoints/emailAdmin';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { confirm } from '@/ui/confirm';
import { formatDateTime } from '@/ui/dates';
import { formatNumber } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { dotted } from '@/ui/words';
import { firstText } from '../languages';
import { Pages, usePages } from './Pages';
import { hasBecome, touches } from './queries';
import { audienceLabels, BROADCAST_STATUS, RECIPIENT_STATUS } from './words';

/**
 * In milliseconds, and used only while the status is SENDING.
 */
const ASK_EVERY_MS = 3000;

type DeliveryProps = { id: string; onClose: () => void };

/** A broadcast on its way and afterwards: how many have it, and who does not. */
export function Delivery({ id, onClose }: DeliveryProps) {
  // The id is part of the key, so each broadcast has its own cache entry.
  const broadcast = useQuery({
    queryKey: ['email-admin', 'broadcast', id],
    queryFn: () => emailAdmin.broadcast(id),
    // Judged anew from the latest answer: once the status is no longer SENDING this is false and
    // polling ends by itself. Before the first answer there is no status, so it is false then too.
    refetchInterval: ({ state }) => state.data?.status === 'SENDING' && ASK_EVERY_MS,
  });
  return (
    <Sheet
      onClose={onClose}
      title={broadcast.data ? firstText(broadcast.data.subject) : 'Broadcast'}
      subtitle={broadcast.data && `To ${audienceLabels(broadcast.data)}`}
    >
      <Reading of={broadcast}>
        {record => (
          <>
            <Progress broadcast={record} />
            <Recipients broadcast={record} />
          </>
        )}
      </Reading>
    </Sheet>
  );
}

/**
 * Shows the state and figures of the record it is given and keeps no figures of its own, so the
 * bar moves only when the parent's query brings a new record.
 */
function Progress({ broadcast }: { broadcast: EmailBroadcast }) {
  // queued may be absent from a record, and then counts as nobody waiting.
  const { id, status, startedAt, total, sent, failed, skipped, queued = 0 } = broadcast;
  const retry = useChange<void>(() => emailAdmin.retry(id), {
    touches,
    done: 'The failed addresses are being tried again',
    failed: 'Not retried',
    waits: true,
  });
  // Takes the id when it is run, and hands hasBecome('CANCELLED') over as the way to look up
  // whether the stop took hold.
  const stop = useChange(emailAdmin.cancel, {
    lookUp: hasBecome('CANCELLED'),
    touches,
    done: 'Stopped. Nobody else will be sent it.',
    failed: 'Not stopped',
    waits: true,
  });
  // Those who were meant to get it. With 200 in total, 20 skipped, 150 sent and 9 failed, wanted
  // is 180 and the bar stands at 100 * 159 / 180, about 88. Failed addresses count as dealt with,
  // so the bar can be full while some did not get it; its orange hue tells of that. If everybody
  // was skipped, wanted is 0 and the bar shows 100 instead of dividing by zero.
  const wanted = total - skipped;
  return (
    <>
      <View style={styles.status}>
        <Pill {...BROADCAST_STATUS[status]} />
        {startedAt && (
          <Text variant="footnote" tone="secondary">{`started ${formatDateTime(startedAt)}`}</Text>
        )}
      </View>
      <ProgressBar
        value={wanted > 0 ? (100 * (sent + failed)) / wanted : 100}
        hue={failed ? 'orange' : 'green'}
      />
      <StatRow>
        <Stat icon="check" hue="green" label="Sent" value={formatNumber(sent)} />
        <Stat icon="hourglass" hue="slate" label="Waiting" value={formatNumber(queued)} />
        <Stat icon="warning" hue="rose" label="Failed" value={formatNumber(failed)} />
      </StatRow>
      <Text variant="footnote" tone="secondary">
        {`${formatNumber(skipped)} skipped (demo addresses, unsubscribed or stopped).`}
      </Text>
      {failed > 0 && ['SENT', 'SENDING'].includes(status) && (
        <Button
          variant="tinted"
          icon="refresh"
          label={`Try the ${formatNumber(failed)} failed again`}
          busy={retry.busy}
          onPress={retry.run}
        />
      )}
      {status === 'SENDING' && (
        <Button
          variant="destructive"
          label="Stop sending"
          busy={stop.busy}
          onPress={async () => {
            // Mail already sent can't be called back, so the question comes first and the stop
            // runs only on a yes.
            const message = 'Whoever has not been sent it yet will not get it.';
            if (await confirm('Stop sending?', 'Stop', 'Keep sending', message)) stop.run(id);
          }}
        />
      )}
    </>
  );
}

/**
 * The empty value means no filter; Recipients turns it into undefined before asking the server.
 */
const FILTERS: { label: string; value: RecipientStatus | '' }[] = [
  { label: 'Everyone', value: '' },
  { label: 'Sent', value: 'SENT' },
  { label: 'Waiting', value: 'QUEUED' },
  { label: 'Failed', value: 'FAILED' },
  { label: 'Skipped', value: 'SKIPPED' },
];

/**
 * Lists the people of one broadcast, narrowed by status. The filter is the question given to
 * usePages, so another filter starts at page 1. The sent and failed figures are only in the key:
 * when sent goes from 40 to 45 while page 3 is open, page 3 is read again and its old rows stay
 * until the new ones arrive. Putting the figures into the question would throw the reader back to
 * page 1 at each change.
 */
function Recipients({ broadcast: { id, sent, failed } }: { broadcast: EmailBroadcast }) {
  const [filter, setFilter] = useState<RecipientStatus | ''>('');
  const recipients = usePages(
    filter,
    // Both figures change with what the rows say.
    ['email-admin', 'recipients', id, filter, sent, failed],
    page => emailAdmin.recipients(id, filter || undefined, page),
  );
  return (
    <>
      <ChipPick options={FILTERS} value={filter} onChange={setFilter} />
      <Reading of={recipients.reading} inForm>
        {answer => (
          <>
            <Section>
              {answer.rows.map(({ id: key, email, name, locale, status, error }) => (
                <Row
                  key={key}
                  title={email}
                  detail={error || dotted(name, locale.toUpperCase())}
                  note={<Pill {...RECIPIENT_STATUS[status]} />}
                />
              ))}
              {!answer.rows.length && <Row title="Nobody matches" />}
            </Section>
            <Pages of={recipients} />
          </>
        )}
      </Reading>
    </>
  );
}

const styles = StyleSheet.create({
  status: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
});
