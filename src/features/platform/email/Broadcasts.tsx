/*
 * Lists the broadcasts and opens one of two sheets for them: the composer for those still being
 * written, the delivery report for the others. The list is asked for again at an interval while
 * one of its broadcasts is being sent, which keeps the figures in the rows moving. Both sheets are
 * drawn beside the list and not inside it, so they don't depend on a row staying there.
 */
import { useQuery } from '@tanstack/react-query';
import { emailAdmin, type EmailBroadcast } from '@/client/endpoints/emailAdmin';
import { Button } from '@/ui/Button';
import { formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { formatNumber } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { firstText } from '../languages';
import { Composer } from './Composer';
import { Delivery } from './Delivery';
import { broadcastsQuery } from './queries';
import { audienceLabels, BROADCAST_STATUS, isBeingWritten } from './words';

const ASK_EVERY_MS = 5000;

/**
 * Skipped recipients are taken off the total, as they were never going to get it: 50 sent of 120
 * with 20 skipped reads "50 of 100 sent".
 */
const standing = (broadcast: EmailBroadcast) =>
  isBeingWritten(broadcast)
    ? formatRelative(broadcast.updatedAt)
    : `${formatNumber(broadcast.sent)} of ${formatNumber(broadcast.total - broadcast.skipped)} sent`;

/** What has been sent to many, and what is being written for them. */
export function Broadcasts() {
  const broadcasts = useQuery({
    ...broadcastsQuery,
    // Must come after the spread to win over an interval set in broadcastsQuery. Before the first
    // answer, and when no row is SENDING, this gives false, which turns polling off.
    refetchInterval: ({ state }) => !!state.data?.some(({ status }) => status === 'SENDING') && ASK_EVERY_MS,
  });
  // An undefined record stands for a new broadcast and leads to an empty composer.
  const writing = useSheet<EmailBroadcast | undefined>(({ id }) => emailAdmin.broadcast(id));
  // The id is enough here, because Delivery queries the record itself.
  const following = useSheet<string>();
  return (
    <>
      <Button variant="tinted" icon="compose" label="New broadcast" onPress={() => writing.open(undefined)} />
      <Reading
        of={broadcasts}
        empty={{
          icon: 'mail',
          title: 'Nothing sent yet',
          detail:
            'A newsletter, a new feature, a reminder to every school leader: write it once and send it to everyone.',
        }}
      >
        {all => (
          <Section>
            <LongList items={all}>
              {broadcast => (
                <Row
                  icon="mail"
                  hue="blue"
                  title={firstText(broadcast.subject) || 'No subject yet'}
                  detail={`${audienceLabels(broadcast) || '—'} · ${standing(broadcast)}`}
                  note={<Pill {...BROADCAST_STATUS[broadcast.status]} />}
                  onPress={() =>
                    isBeingWritten(broadcast) ? writing.open(broadcast) : following.open(broadcast.id)
                  }
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      {writing.show((broadcast, close) =>
        // Somebody else may have sent it since.
        broadcast && !isBeingWritten(broadcast) ? (
          <Delivery id={broadcast.id} onClose={close} />
        ) : (
          <Composer broadcast={broadcast} onClose={close} />
        ),
      )}
      {following.show((id, close) => (
        <Delivery id={id} onClose={close} />
      ))}
    </>
  );
}
