/*
 * Opens a quiz for a child, with an optional course and attempt from the query.
 */
import { useLocalSearchParams } from 'expo-router';
import { ForChild } from '@/features/portal/ForChild';
import { QuizScreen } from '@/features/portal/quizzes/QuizScreen';

export default function Page() {
  const params = useLocalSearchParams<{ quizId: string; courseId?: string; attemptId?: string }>();
  // `studentId` follows the spread, so the id from `ForChild` wins over a route parameter of that
  // name.
  return (
    <ForChild>{studentId => <QuizScreen key={params.quizId} {...params} studentId={studentId} />}</ForChild>
  );
}
