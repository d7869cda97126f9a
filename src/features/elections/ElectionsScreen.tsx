/*
 * Draws the list of elections and opens two sheets over it: one to call a new election, one for
 * the election whose row was tapped. A single query feeds both the screen frame and the list. The
 * full right to manage elections decides whether the call button appears and which empty text is
 * shown, and it is passed on to the tapped election's sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { useWebT } from '@/i18n/web';
import { useCan } from '@/shell/access';
import { formatDate, formatDateTime } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { CallElectionSheet } from './CallElectionSheet';
import { electionsQuery, electionStatus, type ElectionSummary } from './election';
import { ElectionSheet } from './ElectionSheet';

/** What the school decides by a secret ballot. */
export function ElectionsScreen() {
  const title = useWebT('nav')('elections');
  const mayRun = useCan()('election:manage', 'FULL');
  const elections = useQuery(electionsQuery);
  const calling = useSheet();
  // Holds the tapped election's id, not its row, so the sheet gets no summary from the list and
  // has to find the details by id.
  const looking = useSheet<string>();

  return (
    <>
      <Screen title={title} shows={[elections]} gap="lg">
        <Text variant="footnote" tone="secondary">
          What the school is choosing, who is standing, and what they said.
        </Text>
        <Reading
          of={elections}
          strict
          empty={{
            icon: 'vote',
            title: 'Nothing being decided',
            detail: mayRun
              ? 'Call an election for a student president, or for the best teacher.'
              : 'When the school runs an election, it will be here.',
          }}
        >
          {({ items }) => (
            <Section>
              <LongList items={items}>
                {election => (
                  <Row
                    icon="vote"
                    hue={election.status === 'OPEN' ? 'pink' : 'slate'}
                    title={election.title}
                    detail={`${humanise(election.kind)} · ${election.candidateCount} standing\n${whenOf(election)}`}
                    note={<Pill {...electionStatus(election.status)} />}
                    onPress={() => looking.open(election.id)}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {mayRun && <Fab label="Call an election" onPress={calling.open} />}

      {calling.show((_, close) => (
        <CallElectionSheet onClose={close} />
      ))}
      {looking.show((id, close) => (
        <ElectionSheet id={id} mayRun={mayRun} onClose={close} />
      ))}
    </>
  );
}

/**
 * The open status is tested first, so a running election shows when it closes even if publishedAt
 * is set. Otherwise a publication date wins over the opening time: a draft with publishedAt null
 * reads "Opens …", and a published election reads "Published …" with the day alone.
 */
const whenOf = ({ status, opensAt, closesAt, publishedAt }: ElectionSummary) =>
  status === 'OPEN'
    ? `Closes ${formatDateTime(closesAt)}`
    : publishedAt
      ? `Published ${formatDate(publishedAt)}`
      : `Opens ${formatDateTime(opensAt)}`;
