/*
 * Shows the length and the rules of a paper and starts it through useBegin, whose busy and error
 * states drive the sheet. While the start is under way, the sheet stays and the button shows that
 * it is busy; a failure adds a message under the rules. After a start, the attemptId leads to the
 * page of that attempt.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import type { PracticePaper } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { LastStepButton } from './LastStepButton';
import { useNames } from './names';
import { useBegin } from './useBegin';

/** The last words before the clock runs. */
export function StartSheet({ paper, onClose }: { paper: PracticePaper; onClose: () => void }) {
  const t = useWebT('practice');
  const { name, when } = useNames();
  const start = useBegin(paper.id, {
    onDone: onClose,
    // push keeps the page under the sheet in the history, so going back returns to it.
    leave: ({ attemptId }) => router.push(path('/exam-practice', attemptId)),
  });
  return (
    <Sheet
      onClose={onClose}
      // The clock may run already.
      stays={start.busy}
      title={t('practiceBefore')}
      subtitle={`${name(paper)} · ${t('grade')} ${paper.grade} · ${when(paper)}`}
      footer={
        <LastStepButton icon="clock" label={t('practiceBegin')} busy={start.busy} onPress={start.run} />
      }
    >
      <Text>{`${paper.questionCount} ${t('questions')} · ${paper.durationMinutes} ${t('minutes')}`}</Text>
      <Text tone="secondary">{t('practiceRules')}</Text>
      {start.error && (
        <Text tone="critical" role="alert">
          {t('unavailable')}
        </Text>
      )}
    </Sheet>
  );
}
