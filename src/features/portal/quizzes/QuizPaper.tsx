import { useState } from 'react';
import { errorText } from '@/client/errorText';
import { isAccountChanged } from '@/client/http';
import { notice } from '@/device/question';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { confirm } from '@/ui/confirm';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { Countdown } from './Countdown';
import { QuestionCard } from './QuestionCard';
import { answersToSend, answerTo, countUnanswered, type Answers, type QuizAttempt } from './quiz';
import { useHandInOnce } from './useHandInOnce';

interface QuizPaperProps {
  attempt: QuizAttempt;
  studentId: string;
  onHandedIn: (attempt: QuizAttempt) => void;
}

/** The questions. The answers stay on the phone until they are handed in. */
export function QuizPaper({ attempt, studentId, onHandedIn }: QuizPaperProps) {
  const { t } = useI18n();
  const [own, setOwn] = useState<Answers>({});
  const { quiz, questions, expiresAt } = attempt;
  const answers = answersToSend(questions, own);
  const send = useHandInOnce(studentId, attempt.id);

  const handingIn = useChange(
    () =>
      send(answers).catch((failure: unknown) => {
        if (!isAccountChanged(failure)) void notice(t('quiz.title'), errorText(failure, t));
        throw failure;
      }),
    { touches: [['courses', studentId]], onDone: onHandedIn },
  );
  const asking = useChange(async () => {
    const unanswered = countUnanswered(answers);
    const isSure = await confirm(
      t('quiz.handInConfirm'),
      t('quiz.handIn'),
      t('quiz.cancel'),
      unanswered ? t('quiz.unanswered', { count: unanswered }) : undefined,
    );
    if (isSure) handingIn.run();
  });

  return (
    <Screen title={quiz.title} footer={expiresAt && <Countdown key={expiresAt} expiresAt={expiresAt} />}>
      {quiz.instructions && (
        <Text variant="callout" tone="secondary">
          {quiz.instructions}
        </Text>
      )}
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
      <Button label={t('quiz.handIn')} busy={handingIn.busy} onPress={asking.run} />
    </Screen>
  );
}
