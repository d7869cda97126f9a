import { useQuery, useQueryClient } from '@tanstack/react-query';
import { useNavigation } from 'expo-router';
import type { NavigationProp } from 'expo-router/react-navigation';
import { useState } from 'react';
import { courses } from '@/client/endpoints/app';
import { learning } from '@/client/endpoints/learning';
import { Pending } from '@/features/portal/Pending';
import { useI18n } from '@/i18n/app';
import { Screen } from '@/ui/Screen';
import { isRunning, type QuizAttempt } from './quiz';
import { QuizPaper } from './QuizPaper';
import { QuizResult } from './QuizResult';

interface QuizScreenProps {
  studentId: string;
  quizId: string;
  /** The subject that it was opened from. */
  courseId?: string;
  /** The try that was handed in here. Who comes back to its address, as browsers do, begins no other. */
  attemptId?: string;
}

/** A pupil's try at a quiz: the paper, and once that is handed in its result. */
export function QuizScreen({ studentId, quizId, courseId, attemptId }: QuizScreenProps) {
  const { t } = useI18n();
  const cache = useQueryClient();
  const navigation = useNavigation<NavigationProp<{ quiz: Pick<QuizScreenProps, 'attemptId'> }>>();
  const [handedIn, setHandedIn] = useState<QuizAttempt>();
  const start = useQuery({
    queryKey: ['quiz', studentId, quizId, 'attempt'],
    queryFn: () =>
      attemptId
        ? learning.attempt<QuizAttempt>(studentId, attemptId)
        : courses.startQuiz<QuizAttempt>(studentId, quizId).finally(() => {
            // The page of the subject asks before it leads here, unless it knows of a try that is running.
            void cache.invalidateQueries({ queryKey: ['courses', studentId] });
          }),
    // Reading this begins the attempt: once at each opening, and again only when somebody asks for it.
    staleTime: Infinity,
    gcTime: 0,
    retry: false,
  });
  const showResult = (result: QuizAttempt) => {
    setHandedIn(result);
    navigation.setParams({ attemptId: result.id });
  };
  const attempt = handedIn ?? start.data;
  if (attempt && isRunning(attempt)) {
    return <QuizPaper attempt={attempt} studentId={studentId} onHandedIn={showResult} />;
  }
  return (
    <Screen title={attempt?.quiz.title ?? t('quiz.title')}>
      {attempt ? (
        <QuizResult attempt={attempt} studentId={studentId} courseId={courseId} />
      ) : (
        <Pending query={start} />
      )}
    </Screen>
  );
}
