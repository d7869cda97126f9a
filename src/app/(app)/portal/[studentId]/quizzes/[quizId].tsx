import { useLocalSearchParams } from 'expo-router';
import { ForChild } from '@/features/portal/ForChild';
import { QuizScreen } from '@/features/portal/quizzes/QuizScreen';

export default function Page() {
  const { quizId, courseId } = useLocalSearchParams<{ quizId: string; courseId?: string }>();
  return (
    <ForChild>
      {studentId => <QuizScreen key={quizId} studentId={studentId} quizId={quizId} courseId={courseId} />}
    </ForChild>
  );
}
