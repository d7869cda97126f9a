import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { errorText } from '@/client/errorText';
import { OutcomeUnknown } from '@/features/gradebook/takeStep';
import { ChainStrip } from '@/features/results/ChainStrip';
import { isRanked, stageOf, type TermReportCard } from '@/features/results/classResults';
import { HAVE_MOVED, useResultStep } from '@/features/results/useResultStep';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Text } from '@/ui/Text';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';

const REASON_KEPT =
  'The reason is stored with the decision, and is what an appeal months from now will be answered from.';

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

type ClassStageProps = { title: string; sectionId: string; termId: string; cards: TermReportCard[] };

/** Where a class stands on the way to its families, with the next move for whoever may make it. */
export function ClassStage({ title, sectionId, termId, cards }: ClassStageProps) {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const takeStep = useResultStep(sectionId, termId);
  const can = useCan();
  const approves = can('gradebook:approve');
  const publishes = can('gradebook:approve', 'FULL');
  const [asked, setAsked] = useState<ResultAction>('SUBMIT');
  const [isAsking, setAsking] = useState(false);

  const stage = stageOf(cards).status;

  const move = useMutation({
    mutationFn: (next: Move) =>
      takeStep((): Promise<{ subjectResults: number; reportCards?: number }> => {
        if (!next.action) return gradebook.submit({ sectionId, termId, completeOnly: true });
        const { action, reason } = next;
        const note = action === 'RETURN' ? reason : undefined;
        return gradebook.transition({ sectionId, termId, action, note }, reason);
      }),
    onSuccess: (answer, { action }) => {
      setAsking(false);
      if (!answer) {
        toast.success(...HAVE_MOVED);
      } else if (action === 'PUBLISH') {
        toast.success(
          `Published ${answer.reportCards} report cards`,
          'Families have been told their child’s card is ready.',
        );
      } else {
        toast.success(
          `Moved ${answer.subjectResults} results`,
          action
            ? 'The class is now waiting on the next signature.'
            : 'Your complete results are with the vice principal to check. Pupils still missing work stay in draft until their marks are in.',
        );
      }
      // The move lasts until the page shows where it led, so that nobody makes it twice.
      return cache.invalidateQueries({ queryKey: ['gradebook'] });
    },
    onError: error => {
      setAsking(false);
      toast.error(
        error instanceof OutcomeUnknown ? 'No answer from the school' : 'Nothing moved',
        errorText(error, t),
      );
    },
  });

  const ask = (action: ResultAction) => () => {
    setAsked(action);
    setAsking(true);
  };
  const confirm = async (reason: string) => {
    // What went wrong is said by the toast, not by the sheet.
    await move.mutateAsync({ action: asked, reason }).catch(() => {});
  };

  return (
    <Card style={{ gap: space.md }}>
      <View style={{ gap: 2 }}>
        <Text variant="headline">{title}</Text>
        <Text variant="footnote" tone="secondary">
          {`${cards.length} report cards${isRanked(cards) ? ', ranked' : ' · compute results to rank the class'}`}
        </Text>
      </View>
      <ChainStrip stage={stage} />
      {stage === 'DRAFT' &&
        (approves ? (
          <Button label="Submit for approval" busy={move.isPending} onPress={ask('SUBMIT')} />
        ) : (
          <Button label="Hand up my subjects" busy={move.isPending} onPress={() => move.mutate({})} />
        ))}
      {((stage === 'SUBMITTED' && approves) || (stage === 'APPROVED' && publishes)) && (
        <View style={{ flexDirection: 'row', gap: space.md }}>
          <Button
            label="Send back"
            variant="outline"
            disabled={move.isPending}
            onPress={ask('RETURN')}
            style={{ flex: 1 }}
          />
          {stage === 'SUBMITTED' ? (
            <Button label="Approve" disabled={move.isPending} onPress={ask('APPROVE')} style={{ flex: 1 }} />
          ) : (
            <Button
              label="Publish"
              icon="send"
              disabled={move.isPending}
              onPress={ask('PUBLISH')}
              style={{ flex: 1 }}
            />
          )}
        </View>
      )}
      {stage === 'APPROVED' && !publishes && (
        <Text variant="subhead" tone="secondary">
          Waiting on the principal to publish
        </Text>
      )}
      <ReasonSheet {...MOVES[asked]} open={isAsking} onClose={() => setAsking(false)} onConfirm={confirm} />
    </Card>
  );
}
