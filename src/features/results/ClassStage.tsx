import { View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { rankOf } from '@/features/results/chain';
import { ChainStrip } from '@/features/results/ChainStrip';
import { isRanked, stageOf, type TermReportCard } from '@/features/results/classResults';
import { countMoved, resultsQuery, useStillTheseResults } from '@/features/results/resultsQuery';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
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

const STAYS_IN_DRAFT = 'Pupils still missing work stay in draft until their marks are in.';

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

/** Without an action, a teacher hands up what is complete, which needs no reason. */
type Move = { action?: undefined } | { action: ResultAction; reason: string };

/** How much has moved; of report cards where they were published. */
type Moved = { subjectResults: number; reportCards?: number };

type ClassStageProps = { title: string; sectionId: string; termId: string; cards: TermReportCard[] };

/** Where a class stands on the way to its families, with the next move for whoever may make it. */
export function ClassStage({ title, sectionId, termId, cards }: ClassStageProps) {
  const can = useCan();
  const { user } = useSignedIn().snapshot;
  const approves = can('gradebook:approve');
  const publishes = can('gradebook:approve', 'FULL');
  const toast = useToast();
  const asking = useSheet<ResultAction>();
  const stage = stageOf(cards).status;
  const stillTheseResults = useStillTheseResults(sectionId, termId, cards);

  const move = useChange(
    async (next: Move): Promise<Moved> => {
      if (!next.action) return gradebook.submit({ sectionId, termId, completeOnly: true });
      const { action, reason } = next;
      if (action === 'APPROVE' || action === 'PUBLISH') await stillTheseResults();
      const note = action === 'RETURN' ? reason : undefined;
      return gradebook.transition({ sectionId, termId, action, note }, reason);
    },
    {
      touches: [['gradebook']],
      lookUp: async ({ action }) => {
        const from = rankOf(stage);
        const asked = cards
          .flatMap(({ subjects = [] }) => subjects)
          .filter(({ status, teacherId }) => rankOf(status) === from && (action || teacherId === user.id));
        const subjectResults = await countMoved(
          resultsQuery(sectionId, termId),
          asked.map(({ id }) => id),
          ({ status }) => (action === 'RETURN' ? rankOf(status) < from : rankOf(status) > from),
        );
        return subjectResults && { subjectResults, reportCards: cards.length };
      },
      done: (moved, next) => (moved.subjectResults ? whatMoved(moved, next) : undefined),
      onDone: ({ subjectResults }) => {
        if (!subjectResults) toast.info('Nothing moved', STAYS_IN_DRAFT);
      },
      failed: 'Nothing moved',
      about: ({ action = '' }) => action,
      // Until the page shows where the move led, so that nobody makes it twice.
      waits: true,
    },
  );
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
          <Button label="Hand up my subjects" busy={move.busy} onPress={() => move.run({})} />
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
        />
      ))}
    </Card>
  );
}

function whatMoved({ subjectResults, reportCards }: Moved, { action }: Move): Words {
  if (action === 'PUBLISH') {
    return [`Published ${reportCards} report cards`, 'Families have been told their child’s card is ready.'];
  }
  return [
    `Moved ${subjectResults} results`,
    action
      ? 'The class is now waiting on the next signature.'
      : `Your complete results are with the vice principal to check. ${STAYS_IN_DRAFT}`,
  ];
}
