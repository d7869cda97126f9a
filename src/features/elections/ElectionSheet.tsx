/*
 * Shows one election to voters and to those who run it, and carries it from draft to published
 * result. The status decides nearly everything: which step the footer offers, whether candidates
 * can be added, and whether the count is fetched. Voting, standing a candidate down and moving to
 * the next step are separate changes that touch the same queries. After each, a fresh read of the
 * election can tell whether it took effect. Closing early and standing someone down first ask for
 * confirmation, as neither can be undone.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { operations } from '@/client/endpoints/operations';
import { presentMoment } from '@/device/clock';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { confirm } from '@/ui/confirm';
import { formatDateTime } from '@/ui/dates';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Reading } from '@/ui/Reading';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { touchedBy, type Candidate, type Election, type ElectionResults, type Electorate } from './election';
import { NominateSheet } from './NominateSheet';

/**
 * Keyed by the present status, each entry holds the one status that can follow, so an election
 * only moves forward: DRAFT, OPEN, CLOSED, PUBLISHED. There is no entry for PUBLISHED, which ends
 * the chain.
 */
const STEPS = {
  DRAFT: {
    to: 'OPEN',
    label: 'Open the voting',
    done: ['Voting is open', 'Everybody eligible has been told.'],
  },
  OPEN: {
    to: 'CLOSED',
    label: 'Close the voting',
    done: ['Voting closed', 'You can see the count now. Publish it when you are ready.'],
  },
  CLOSED: {
    to: 'PUBLISHED',
    label: 'Publish the result',
    done: ['Published', 'The school has been told the result.'],
  },
} as const;
type Step = (typeof STEPS)[keyof typeof STEPS];

type ElectionSheetProps = { id: string; mayRun: boolean; onClose: () => void };

/** One election: its ballot, the own vote, and the count once the box is closed. */
export function ElectionSheet({ id, mayRun, onClose }: ElectionSheetProps) {
  // Shared by the query and the lookups below. Calling it directly goes to the server and passes
  // by the cache, which may still hold the state from before a change.
  const read = () => operations.election<Election>(id);
  const reading = useQuery({ queryKey: ['operations', 'election', id], queryFn: read });
  const election = reading.data;
  // False while the election is still loading, so the results are not asked for until the status
  // is known.
  const isCounted = election?.status === 'CLOSED' || election?.status === 'PUBLISHED';
  const counted = useQuery({
    queryKey: ['operations', 'election-results', id],
    queryFn: () => operations.electionResults<ElectionResults>(id),
    enabled: isCounted,
  });
  // A disabled query can still hand back cached data, so the status is checked again before any
  // count is shown.
  const results = isCounted ? counted.data : undefined;

  // Carries the electorate, which the nomination sheet needs along with the election's id.
  const nominating = useSheet<Electorate>();

  const touches = touchedBy(id);
  const vote = useChange((candidateId: string) => operations.vote<unknown>(id, candidateId), {
    touches,
    // Asks whether this person has voted at all, not for whom, since the ballot is secret.
    lookUp: async () => (await read()).hasVoted,
    done: ['Your vote is in', 'Nobody at the school can see who you chose.'],
    failed: 'Not counted',
    waits: true,
  });
  const standDown = useChange(
    (candidateId: string) => operations.withdrawCandidate<unknown>(id, candidateId),
    {
      touches,
      // A withdrawal leaves the candidate in the list with a time set, so the time is the proof.
      // It is empty if they still stand and undefined if they are not found.
      lookUp: async candidateId =>
        (await read()).candidates.find(({ id }) => id === candidateId)?.withdrawnAt,
      done: ['Stood down', 'Any votes already cast for them still count.'],
      failed: 'Nothing changed',
    },
  );
  // Takes a whole step and not just a status, so that the message for success travels with it.
  const move = useChange(({ to }: Step) => operations.setElectionStatus<unknown>(id, to), {
    touches,
    // Compares with the status aimed for: opening a draft counts as done once the election reads
    // OPEN.
    lookUp: async ({ to }) => (await read()).status === to,
    done: (_, { done }) => done,
    failed: 'Nothing changed',
    waits: true,
  });

  // Undefined while loading and once published, and the footer then shows no buttons. The cast is
  // needed because the status may have no entry.
  const step = STEPS[election?.status as keyof typeof STEPS] as Step | undefined;
  // Data from an earlier read can remain after a later one fails. The footer is hidden then, so
  // nobody moves the election on from a status that may be out of date.
  const isReadable = !!election && !reading.error;
  return (
    <Sheet
      onClose={onClose}
      title={election?.title ?? 'Election'}
      subtitle={election?.description ?? undefined}
      footer={
        isReadable &&
        mayRun &&
        step && (
          <ButtonPair>
            {election.status === 'DRAFT' && (
              <Button
                variant="outline"
                label="Add a candidate"
                onPress={() => nominating.open(election.electorate)}
              />
            )}
            <Button
              label={step.label}
              busy={move.busy}
              onPress={async () => {
                // Opening and publishing run at once, and only closing may ask first. Declining
                // leaves the election as it was.
                if (step.to !== 'CLOSED' || (await mayCloseVoting(election))) move.run(step);
              }}
            />
          </ButtonPair>
        )
      }
    >
      <Reading of={reading} strict>
        {({ candidates, status, mayVote, hasVoted, whyNot, ...rest }) => (
          <>
            <Text variant="footnote" tone="secondary">
              {describe({ status, ...rest })}
            </Text>
            {hasVoted ? (
              <Banner
                tone="positive"
                icon="check"
                title="You have voted"
                detail="Your vote is secret — nobody at the school can see who you chose."
              />
            ) : (
              whyNot && <Banner icon="info" title={whyNot} />
            )}
            {candidates.length === 0 && (
              <StateView
                icon="person"
                title="Nobody standing yet"
                detail={mayRun ? 'Add the candidates before opening the voting.' : undefined}
              />
            )}
            {candidates.map(candidate => (
              <CandidateCard key={candidate.id} candidate={candidate} results={results}>
                {mayVote && (
                  <Button
                    compact
                    variant="tinted"
                    icon="vote"
                    label="Vote for them"
                    disabled={vote.busy && !vote.isBusyWith(candidate.id)}
                    busy={vote.isBusyWith(candidate.id)}
                    onPress={() => vote.run(candidate.id)}
                  />
                )}
                {mayRun && status !== 'PUBLISHED' && (
                  <Button
                    compact
                    variant="plain"
                    label="Stand down"
                    // Once the vote is in, this takes the place of its button, where an impatient finger may still be.
                    disabled={vote.busy}
                    busy={standDown.isBusyWith(candidate.id)}
                    onPress={async () => {
                      // Waits for the answer first, so a refusal sends nothing.
                      if (await mayStandDown(candidate)) standDown.run(candidate.id);
                    }}
                  />
                )}
              </CandidateCard>
            ))}
            {results && <Outcome {...results} />}
            {mayRun && status === 'OPEN' && (
              <Text variant="footnote" tone="secondary">
                Nobody sees a count while the box is open, including you. Close the voting first.
              </Text>
            )}
          </>
        )}
      </Reading>
      {nominating.show((electorate, close) => (
        <NominateSheet electionId={id} electorate={electorate} onClose={close} />
      ))}
    </Sheet>
  );
}

/**
 * Asks only when the closing time is still ahead. For an election that closes at 17:00, closing at
 * 16:00 brings up the question, while at 17:00 or later the first test is true and the dialog is
 * skipped.
 */
const mayCloseVoting = async ({ title, closesAt }: Election) =>
  new Date(closesAt) <= presentMoment() ||
  confirm(
    'Close the voting before its time?',
    'Close it',
    'Keep it open',
    `${title} is open until ${formatDateTime(closesAt)}. Once it is closed, nobody else can vote, and it cannot be opened again.`,
  );

/**
 * Resolves to the person's answer. Withdrawing offers no way back in this sheet, as the card of
 * someone who has stood down shows no buttons.
 */
const mayStandDown = ({ displayName }: Candidate) =>
  confirm(
    'Take them out of the election?',
    'Stand down',
    'Keep them',
    `${displayName} can no longer be voted for, and this cannot be taken back.`,
  );

/**
 * An open election gives only its closing time, as what matters is how long is left. In any other
 * status both times are given.
 */
const describe = ({
  kind,
  electorate,
  status,
  opensAt,
  closesAt,
}: Pick<Election, 'kind' | 'electorate' | 'status' | 'opensAt' | 'closesAt'>) =>
  `${humanise(kind)} · ${humanise(electorate).toLowerCase()} vote · ${
    status === 'OPEN'
      ? `closes ${formatDateTime(closesAt)}`
      : `${formatDateTime(opensAt)} to ${formatDateTime(closesAt)}`
  }`;

/**
 * A tie replaces the totals with a notice and names no winner. Otherwise votes and voters are
 * counted separately, each with its own plural.
 */
const Outcome = ({ isTie, totalVotes, turnout }: ElectionResults) =>
  isTie ? (
    <Banner
      tone="caution"
      icon="vote"
      title="Two candidates are level"
      detail="The school decides what happens next — the system will not pick one."
    />
  ) : (
    <Banner
      icon="vote"
      title={`${plural(totalVotes, 'vote')} cast by ${plural(turnout, 'person', 'people')}`}
    />
  );

/**
 * Results are missing until the election is closed and the count has loaded, and the card then
 * shows no figures.
 */
type CandidateCardProps = {
  candidate: Candidate;
  results?: ElectionResults;
  /** What can be done with them, unless they have stood down. */
  children: ReactNode;
};

/**
 * Someone who has stood down keeps a faded card and any votes they received, but loses the buttons
 * passed in as children.
 */
function CandidateCard({ candidate, results, children }: CandidateCardProps) {
  const { id, displayName, subtitle, statement, withdrawnAt } = candidate;
  // Undefined without results or when the candidate has no entry in them, and the bar and figures
  // are then left out. An entry with 0 votes is still shown.
  const count = results?.items.find(item => item.id === id);
  return (
    <Card style={withdrawnAt ? styles.gone : undefined}>
      <View style={styles.head}>
        <Text variant="headline" style={styles.name}>
          {displayName}
        </Text>
        {results?.winner?.id === id && <Pill tone="positive" label="Winner" />}
        {withdrawnAt && <Pill label="Stood down" />}
      </View>
      {subtitle && (
        <Text variant="footnote" tone="secondary">
          {subtitle}
        </Text>
      )}
      {statement && <Text variant="callout">{statement}</Text>}
      {count && (
        <>
          <ProgressBar value={Number(count.share)} />
          <Text variant="footnote" tone="secondary">
            {`${plural(count.votes, 'vote')} · ${count.share}%`}
          </Text>
        </>
      )}
      {!withdrawnAt && <ButtonPair>{children}</ButtonPair>}
    </Card>
  );
}

/**
 * The name takes up the free width, which pushes the pills to the end of the row.
 */
const styles = StyleSheet.create({
  gone: { opacity: 0.6 },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flex: 1 },
});
