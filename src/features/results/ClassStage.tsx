/*
 * Shows how far a class's results have come and offers the next move that this person's
 * permissions allow. A button only opens the sheet for its action; confirming there sends the
 * action with its reason through one shared change. Before the transition is requested, that
 * change checks the results again or recomputes drafts, depending on the action. Its outcome is
 * counted in results, and a count of zero is told as nothing moved. Those who cannot approve get
 * the hand-up button while the class is in draft.
 */
import { View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { notBegun, onceMore, passRefusal } from '@/client/unanswered';
import { rankOf } from '@/features/results/chain';
import { ChainStrip } from '@/features/results/ChainStrip';
import type { ClassResultsProps } from '@/features/results/ClassResults';
import { isRanked, stageOf } from '@/features/results/classResults';
import { HandUp, NOTHING_MOVED } from '@/features/results/HandUp';
import { countMoved, resultsIn, resultsQuery, useStillTheseResults } from '@/features/results/resultsQuery';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { useChange, type Words } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';

const REASON_KEPT =
  'The reason is stored with the decision, and is what an appeal months from now will be answered from.';

/**
 * The entry for an action is spread into the reason sheet as its props, so the keys must be names
 * the sheet takes. Publishing has its own description because families are told at once.
 */
const MOVES = {
  SUBMIT: { title: 'Submit these results', confirmLabel: 'Submit', description: REASON_KEPT },
  RETURN: {
    title: 'Send these results back',
    confirmLabel: 'Send back',
    description: REASON_KEPT,
    destructive: true,
  },
  APPROVE: { title: 'Approve this class’s results', confirmLabel: 'Approve', description: REASON_KEPT },
  PUBLISH: {
    title: 'Publish these results to families',
    confirmLabel: 'Publish',
    description:
      'Every family in this class will be told their child’s report card is ready. It cannot be taken back.',
  },
};
type ResultAction = keyof typeof MOVES;

/**
 * What is sent on confirming; the callbacks of the change receive it too, and read the action from
 * it.
 */
type Move = { action: ResultAction; reason: string };

/** How much has moved; of report cards where they were published. */
type Moved = { subjectResults: number; reportCards?: number };

/** Where a class stands on the way to its families, with the next move for whoever may make it. */
export function ClassStage({ title, sectionId, termId, cards, lacking }: ClassResultsProps) {
  const can = useCan();
  const approves = can('gradebook:approve');
  // Publishing needs the FULL level, approving does not. At APPROVED somebody with only the lower
  // level therefore sees a line about waiting in place of the buttons.
  const publishes = can('gradebook:approve', 'FULL');
  const toast = useToast();
  const asking = useSheet<ResultAction>();
  const stage = stageOf(cards).status;
  // Bound to the cards and the lacking text now on the page, so the check is about what the person
  // was looking at when deciding.
  const stillTheseResults = useStillTheseResults(sectionId, termId, cards, lacking);

  const move = useChange(
    async ({ action, reason }: Move): Promise<Moved> => {
      // Awaited before anything is sent: if it rejects, the transition is never requested.
      if (action === 'APPROVE' || action === 'PUBLISH') await stillTheseResults();
      // Marks may have changed since the drafts were last worked out. Not everybody who approves may do that. A subject
      // without drafts would get some, and they would go up half marked.
      if (action === 'SUBMIT' && can('gradebook:update')) {
        // Taken once before the reading, so that every compute below is given the same moment
        // however long the reading lasts.
        const pressedAt = Date.now();
        // Read afresh instead of taken from the cards, which may be older than the drafts to be
        // recomputed.
        const { items } = await onceMore(resultsQuery(sectionId, termId).queryFn).catch(notBegun);
        const drafts = resultsIn(items).filter(({ status }) => status === 'DRAFT');
        // Results come per pupil and subject, so 30 pupils with drafts in the same two subjects
        // give 60 drafts but only two computes.
        const subjectIds = [...new Set(drafts.map(({ subjectId }) => subjectId))];
        // The computes run side by side and all come before the transition, which would otherwise
        // move figures from older marks. A failure goes to passRefusal first; only what that
        // throws again reaches notBegun.
        await Promise.all(
          subjectIds.map(subjectId =>
            onceMore(() => gradebook.compute({ sectionId, termId, subjectId }), pressedAt).catch(passRefusal),
          ),
        ).catch(notBegun);
      }
      // Only sending back carries the reason as a note as well; for every action it is also the
      // second argument of the transition.
      const note = action === 'RETURN' ? reason : undefined;
      return gradebook.transition({ sectionId, termId, action, note }, reason);
    },
    {
      touches: [['gradebook']],
      // Works out the outcome from the results themselves. It takes those that stood at the
      // class's stage on this page and counts the ones that have since left it in the right
      // direction: from rank 1, sending back counts rank 0, and approving counts 2 and above.
      lookUp: async ({ action }) => {
        const from = rankOf(stage);
        const asked = resultsIn(cards).filter(({ status }) => rankOf(status) === from);
        const subjectResults = await countMoved(
          resultsQuery(sectionId, termId),
          asked.map(({ id }) => id),
          ({ status }) => (action === 'RETURN' ? rankOf(status) < from : rankOf(status) > from),
        );
        // A count of zero or undefined is handed back as it is, without being wrapped, so the
        // report cards are added only when something moved.
        return subjectResults && { subjectResults, reportCards: cards.length };
      },
      // No words for a count of zero, because onDone then shows its own message. The two tests are
      // opposites, so just one message appears.
      done: (moved, next) => (moved.subjectResults ? whatMoved(moved, next) : undefined),
      onDone: ({ subjectResults }) => {
        if (!subjectResults) toast.info(...NOTHING_MOVED);
      },
      failed: 'Nothing moved',
      // The buttons ask isBusyWith for this action, so only the pressed one shows as busy while
      // move.busy disables both.
      about: ({ action }) => action,
      // Until the page shows where the move led, so that nobody makes it twice.
      waits: true,
    },
  );
  // Returns a handler instead of acting, so it can be called while rendering; the sheet opens only
  // on the press.
  const ask = (action: ResultAction) => () => asking.open(action);

  return (
    <Card gap="md">
      <View style={{ gap: 2 }}>
        <Text variant="headline">{title}</Text>
        <Text variant="footnote" tone="secondary">
          {`${cards.length} report cards${isRanked(cards) ? ', ranked' : ' · compute results to rank the class'}`}
        </Text>
      </View>
      <ChainStrip stage={stage} />
      {stage === 'DRAFT' &&
        (approves ? (
          <Button label="Submit for approval" busy={move.busy} onPress={ask('SUBMIT')} />
        ) : (
          <HandUp title={title} sectionId={sectionId} termId={termId} />
        ))}
      {((stage === 'SUBMITTED' && approves) || (stage === 'APPROVED' && publishes)) && (
        <ButtonPair>
          <Button
            label="Send back"
            variant="outline"
            busy={move.isBusyWith('RETURN')}
            disabled={move.busy}
            onPress={ask('RETURN')}
          />
          {stage === 'SUBMITTED' ? (
            <Button
              label="Approve"
              busy={move.isBusyWith('APPROVE')}
              disabled={move.busy}
              onPress={ask('APPROVE')}
            />
          ) : (
            <Button
              label="Publish"
              icon="send"
              busy={move.isBusyWith('PUBLISH')}
              disabled={move.busy}
              onPress={ask('PUBLISH')}
            />
          )}
        </ButtonPair>
      )}
      {stage === 'APPROVED' && !publishes && (
        <Text variant="subhead" tone="secondary">
          Waiting on the principal to publish
        </Text>
      )}
      {asking.show((action, close) => (
        <ReasonSheet
          {...MOVES[action]}
          about={title}
          onClose={close}
          onConfirm={reason => move.send({ action, reason })}
        >
          {lacking && action !== 'RETURN' && (
            <Banner tone="caution" title={lacking} detail="The report cards would go out without them." />
          )}
        </ReasonSheet>
      ))}
    </Card>
  );
}

/**
 * Publishing is told in report cards, every other move in subject results.
 */
function whatMoved({ subjectResults, reportCards }: Moved, { action }: Move): Words {
  if (action === 'PUBLISH') {
    return [`Published ${reportCards} report cards`, 'Families have been told their child’s card is ready.'];
  }
  return [`Moved ${subjectResults} results`, 'The class is now waiting on the next signature.'];
}
