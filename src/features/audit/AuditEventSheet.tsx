/*
 * Fetches one audit event by its id and lays it out in a sheet. The sheet stands at once with its
 * title, and the body follows when the detail has arrived. Detail takes the list of changes apart
 * from the rest of the event: the changes become rows, and the rest becomes the description, the
 * notices and the grid of facts.
 */
import { useQuery } from '@tanstack/react-query';
import { audit, type AuditEventDetail } from '@/client/endpoints/audit';
import { Banner } from '@/ui/Banner';
import { formatDate, formatDateTime } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { dotted, humanise } from '@/ui/words';

type AuditEventSheetProps = { id: string; onClose: () => void };

/** One event in full. */
export function AuditEventSheet({ id, onClose }: AuditEventSheetProps) {
  // Trail keeps its lists under the same first two parts, but with an object in third place where
  // this has an id, so the entries cannot collide and invalidating the shared prefix reaches both.
  // Until the data arrive the sheet has no subtitle.
  const event = useQuery({ queryKey: ['audit', 'logs', id], queryFn: () => audit.detail(id) });
  return (
    <Sheet onClose={onClose} title="What happened" subtitle={event.data?.reference}>
      <Reading of={event} loading={5}>
        {detail => <Detail {...detail} />}
      </Reading>
    </Sheet>
  );
}

/**
 * A field that went from null to 5 reads "Before: not set" and "After: 5"; the other way round,
 * the second line says "cleared". There ?? replaces only null and undefined, so a recorded zero is
 * shown as it is. The facts use || where the left side can be an empty text, as with an actor who
 * has no roles.
 */
function Detail({ diff, ...event }: AuditEventDetail) {
  return (
    <>
      <Text>{event.description}</Text>
      {event.reason && <Banner icon="doc" title="Reason given" detail={event.reason} />}
      {event.impersonatorEmail && (
        <Banner
          tone="caution"
          icon="shield"
          title="Done by platform support"
          detail={`Acting as this account. The action is attributed to ${event.actorName}, and ${event.impersonatorEmail} is the person who actually did it.`}
        />
      )}
      {diff.length ? (
        <Section title="What changed">
          {diff.map(({ field, from, to }) => (
            <Row
              key={field}
              sentences
              title={humanise(field)}
              detail={`Before: ${from ?? 'not set'}\nAfter: ${to ?? 'cleared'}`}
            />
          ))}
        </Section>
      ) : (
        <Text variant="footnote" tone="secondary">
          This event recorded no field-level change — a creation, a deletion, or an action that is not a
          database write.
        </Text>
      )}
      <FactGrid>
        <Fact label="When" value={formatDateTime(event.createdAt)} />
        <Fact
          wide
          label="Who"
          value={event.actorEmail ? `${event.actorName} (${event.actorEmail})` : event.actorName}
        />
        <Fact label="Roles" value={event.actorRoles.map(humanise).join(', ') || '—'} />
        <Fact label="Record" value={event.entityLabel ?? event.entity ?? '—'} />
        <Fact label="Area" value={`${humanise(event.module)} · ${humanise(event.action)}`} />
        <Fact label="Category" value={humanise(event.category)} />
        <Fact label="Outcome" value={dotted(humanise(event.outcome), event.errorCode) || '—'} />
        <Fact label="Address" value={event.ipAddress ?? '—'} />
        <Fact label="Device" value={dotted(event.browser, event.os, event.deviceType) || '—'} />
        <Fact
          wide
          label="Request"
          value={event.requestPath ? `${event.requestMethod} ${event.requestPath}` : '—'}
        />
        <Fact wide label="Trace" value={event.traceId ?? '—'} />
        <Fact label="Kept until" value={formatDate(event.retainUntil)} />
      </FactGrid>
    </>
  );
}
