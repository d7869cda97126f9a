/*
 * Opens the builder for the path's quiz; the key gives each quiz its own state.
 */
import { useLocalSearchParams } from 'expo-router';
import { QuizBuilderScreen } from '@/features/learning/quizzes/QuizBuilderScreen';

export default function QuizRoute() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <QuizBuilderScreen key={id} id={id} />;
}
