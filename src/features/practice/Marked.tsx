/*
 * Draws a paper after marking: the score on top, then a switch between all questions and those not
 * right, then the questions themselves. The attempt comes in complete and is only read; the one
 * thing kept here is the filter, which decides the list and, through it, where passages are
 * printed. Each question goes to `Verdict` for its outcome and to `MarkedOptions` for the right
 * and the chosen answer. Sitting the paper again goes through `useBegin`.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { path } from '@/client/adapter';
import type { MarkedAttempt, MarkedQuestion } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Icon, type IconName } from '@/ui/Icon';
import { LongList } from '@/ui/LongList';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useNames } from './names';
import { MarkedOptions } from './Options';
import { Passage, QuestionText } from './QuestionText';
import { useBegin } from './useBegin';

type MarkedProps = { attempt: MarkedAttempt; studentId: string | null };

/** The score, and every question with its right answer. */
export function Marked({ attempt, studentId }: MarkedProps) {
  // Only an explicit false in `canSit` hides the button for another try; a missing value still
  // shows it.
  const { id, paper, questions, total, autoSubmitted, canSit } = attempt;
  const t = useWebT('practice');
  const { name, when } = useNames();
  const [filter, setFilter] = useState<'all' | 'wrong'>('all');
  const again = useBegin(paper.id, {
    failed: t('unavailable'),
    // The new attempt replaces this page in the history, so going back from it does not land on
    // the old result.
    leave: ({ attemptId }) => router.replace(path('/exam-practice', attemptId)),
  });

  // A null count of right answers is taken as 0. The percentage is rounded, so 17 of 40 is 42.5
  // and shows as 43%, and `Math.max(total, 1)` makes a paper without questions 0% instead of NaN.
  const correct = attempt.correct ?? 0;
  // "wrong" means not right, so skipped questions are in it too. Passages are compared with the
  // question before in this filtered list, not in the whole paper: if the first question on a
  // passage is filtered out, the next one shown still prints it. The filter is also the list's
  // key, so switching mounts the list anew.
  const shown = filter === 'all' ? questions : questions.filter(({ right }) => !right);
  return (
    <Screen title={name(paper)} gap="xl">
      <View style={{ alignItems: 'center', gap: space.sm }}>
        <Text variant="subhead" tone="secondary">
          {`${t('grade')} ${paper.grade} · ${when(paper)}`}
        </Text>
        <Text variant="display">{`${Math.round((100 * correct) / Math.max(total, 1))}%`}</Text>
        <Text>{`${correct} ${t('practiceCorrectOf')} ${total}`}</Text>
        {autoSubmitted && (
          <Text variant="footnote" tone="secondary">
            {t('practiceAutoNote')}
          </Text>
        )}
        {canSit !== false && (
          <Button icon="refresh" label={t('practiceAgain')} busy={again.busy} onPress={again.run} />
        )}
      </View>
      <Segmented
        options={[
          { value: 'all', label: t('practiceShowAll') },
          { value: 'wrong', label: `${t('practiceShowWrong')} (${total - correct})` },
        ]}
        value={filter}
        onChange={setFilter}
      />
      <Text variant="footnote" tone="tertiary">
        {t('practiceKeyNote')}
      </Text>
      <LongList key={filter} items={shown}>
        {(question, index) => (
          <View style={{ gap: space.md, paddingBottom: space.xxl }}>
            {question.passage !== shown[index - 1]?.passage && <Passage text={question.passage} />}
            <Verdict question={question} />
            <QuestionText attemptId={id} question={question} studentId={studentId} />
            <MarkedOptions question={question} />
          </View>
        )}
      </LongList>
    </Screen>
  );
}

/**
 * `color` is looked up in the palette and `tone` goes to `Text`. The two sets of names differ, as
 * the skipped entry shows, so one can't stand in for the other.
 */
const VERDICTS = {
  right: { icon: 'check', color: 'positive', tone: 'positive', text: 'practiceRight' },
  wrong: { icon: 'close', color: 'critical', tone: 'critical', text: 'practiceWrong' },
  skipped: { icon: 'warning', color: 'secondaryLabel', tone: 'secondary', text: 'practiceSkipped' },
} as const satisfies Record<string, { icon: IconName; [look: string]: string }>;

function Verdict({ question: { number, right, yours } }: { question: MarkedQuestion }) {
  const t = useWebT('practice');
  const palette = usePalette();
  // `right` is asked first; an answer counts as wrong only if there is one, and without one the
  // question was skipped.
  const { icon, color, tone, text } = VERDICTS[right ? 'right' : yours ? 'wrong' : 'skipped'];
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: space.sm }}>
      <Text variant="title3" style={{ flex: 1 }}>
        {number}
      </Text>
      <Icon name={icon} size={18} color={palette[color]} />
      <Text variant="subhead" tone={tone}>
        {t(text)}
      </Text>
    </View>
  );
}
