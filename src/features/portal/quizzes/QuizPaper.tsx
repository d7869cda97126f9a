/*
 * Shows the questions of a running attempt and hands the answers in. What the pupil enters is kept
 * here by question id, over the answers that came with the attempt. The button runs two steps:
 * asking waits, gathers the answers and has the pupil confirm, then handingIn sends them. A
 * finished attempt goes to onHandedIn, which lets the parent replace the paper.
 */
import { useState } from 'react';
import { courses } from '@/client/endpoints/app';
import { learning } from '@/client/endpoints/learning';
import { errorText } from '@/client/errorText';
import { isAccountChanged } from '@/client/http';
import { notice } from '@/device/question';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { Fields } from '@/ui/Fields';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { Countdown } from './Countdown';
import { QuestionCard } from './QuestionCard';
import { answersToSend, answerTo, countUnanswered, isRunning, type Answers, type QuizAttempt } from './quiz';

/** The question may rise under the finger, where a tap too many would answer it. */
const LAST_TAP_MS = 400;

interface QuizPaperProps {
  attempt: QuizAttempt;
  studentId: string;
  onHandedIn: (attempt: QuizAttempt) => void;
}

/** The questions. The answers stay on the phone until they are handed in. */
export function QuizPaper({ attempt, studentId, onHandedIn }: QuizPaperProps) {
  const { t } = useI18n();
  // Only questions that were touched have an entry; for the others answerTo falls back to what the
  // attempt brought along.
  const [own, setOwn] = useState<Answers>({});
  const { quiz, questions, expiresAt } = attempt;
  const handingIn = useChange(
    (answers: ReturnType<typeof answersToSend>) =>
      courses.submitAttempt<QuizAttempt>(studentId, attempt.id, answers),
    {
      // The school marks an attempt once, so where it cannot be looked up it may well be sent again.
      lookUp: async () => {
        const now = await learning.attempt<QuizAttempt>(studentId, attempt.id).catch(() => undefined);
        // Only an attempt that is no longer running is returned as proof of the handing in. A
        // failed look-up gives undefined and a running attempt gives false.
        return now && !isRunning(now) && now;
      },
      touches: [['courses', studentId]],
      onDone: onHandedIn,
    },
  );
  // Any entry holds the page, even one changed back to what it was before.
  useHeldPage(handingIn.busy || Object.keys(own).length > 0, { isBusy: handingIn.busy });
  const asking = useChange(async () => {
    await new Promise(resolve => setTimeout(resolve, LAST_TAP_MS));
    // One answer is built for every question, also for untouched ones, so the count of unanswered
    // covers the whole paper.
    const answers = answersToSend(questions, own);
    const unanswered = countUnanswered(answers);
    const isSure = await confirm(
      t('quiz.handInConfirm'),
      t('quiz.handIn'),
      t('quiz.cancel'),
      unanswered ? t('quiz.unanswered', { count: unanswered }) : undefined,
    );
    if (!isSure) return;
    // Not awaited, so asking ends here and handingIn alone keeps the paper closed and dimmed. A
    // failure is told, except when the account has changed.
    handingIn.send(answers).catch((failure: unknown) => {
      if (!isAccountChanged(failure)) void notice(t('quiz.title'), errorText(failure, t));
    });
  });

  return (
    <Screen
      gap="xxl"
      title={quiz.title}
      footer={expiresAt && <Countdown key={expiresAt} expiresAt={expiresAt} />}
    >
      {quiz.instructions && (
        <Text variant="callout" tone="secondary">
          {quiz.instructions}
        </Text>
      )}
      <Fields closed={asking.busy || handingIn.busy} dimmed={handingIn.busy} style={{ gap: space.xxl }}>
        {questions.map((question, index) => (
          <QuestionCard
            key={question.id}
            question={question}
            number={index + 1}
            total={questions.length}
            answer={answerTo(question, own)}
            onChange={answer => setOwn(now => ({ ...now, [question.id]: answer }))}
          />
        ))}
      </Fields>
      <Button label={t('quiz.handIn')} busy={handingIn.busy} onPress={asking.run} />
    </Screen>
  );
}
