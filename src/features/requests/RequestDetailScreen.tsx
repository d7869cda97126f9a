/*
 * Loads one request by its id and shows it from top to bottom: the facts, the steps open to the
 * reader, and the thread. All three parts get the same loaded object, so they agree on its status.
 * The facts follow the field list that comes with the request, so a new kind of request needs no
 * change here.
 */
import { useQuery } from '@tanstack/react-query';
import { requests, type SchoolRequest } from '@/client/endpoints/requests';
import { Card } from '@/ui/Card';
import { formatRelative } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { RequestActions } from './RequestActions';
import { RequestThread } from './RequestThread';
import { requestStatus } from './status';

/** One request: what was asked, what can be done about it, and what was said. */
export function RequestDetailScreen({ id }: { id: string }) {
  // The thread names this same key in `touches` after a comment, and the steps name its first
  // part; a renamed key would part them.
  const detail = useQuery({ queryKey: ['requests', 'detail', id], queryFn: () => requests.detail(id) });
  return (
    <Screen title={detail.data?.reference ?? ''} shows={[detail]} gap="xl">
      <Reading of={detail} loading={<StateView loading />}>
        {request => (
          <>
            <Asked request={request} />
            <RequestActions request={request} />
            <RequestThread request={request} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/**
 * Only a missing answer becomes a dash: 0 reads "0", false reads "false", and an empty text stays
 * empty.
 */
const written = (value: unknown) => (value === undefined || value === null ? '—' : String(value));

function Asked({ request }: { request: SchoolRequest }) {
  const { title, status, needsResolution, reference, kindLabel, submittedAt, createdAt } = request;
  // `fields` gives the order and the labels, `payload` the answers by field name. A field without
  // an answer still gets its line.
  const { fields, payload, decisionNote, resolutionNote } = request;
  // A request that was never submitted has no `submittedAt`, so "Asked" falls back to when it was
  // created. The notes on the decision and the work appear only when they have text.
  return (
    <Card gap="lg">
      <Text variant="title3" role="heading">
        {title}
      </Text>
      <Pill {...requestStatus(status)} />
      {needsResolution && status === 'APPROVED' && (
        <Text variant="footnote" tone="secondary">
          Approved, and waiting for the work to be done.
        </Text>
      )}
      <FactGrid>
        <Fact label="Reference" value={reference} />
        <Fact label="Kind" value={kindLabel} />
        <Fact label="Asked" value={formatRelative(submittedAt ?? createdAt)} />
        {fields.map(({ name, label }) => (
          <Fact wide key={name} label={label} value={written(payload[name])} />
        ))}
        {!!decisionNote && <Fact wide label="Decision" value={decisionNote} />}
        {!!resolutionNote && <Fact wide label="What was done" value={resolutionNote} />}
      </FactGrid>
    </Card>
  );
}
