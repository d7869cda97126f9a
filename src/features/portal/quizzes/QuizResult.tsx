/*
 * Shows the outcome of a handed-in attempt, with a button back to the course it belongs to.
 */
import { router } from 'expo-router';
import { childPage } from '@/features/portal/pages';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import type { QuizAttempt } from './quiz';

interface QuizResultProps {
  attempt: QuizAttempt;
  studentId: string;
  courseId?: string;
}

export function QuizResult({ attempt, studentId, courseId }: QuizResultProps) {
  const { t } = useI18n();
  const { needsMarking, isPassing } = attempt;
  // Null is kept apart, since Number would turn it into a score of 0. A value of "72.5" becomes
  // 73.
  const percent = attempt.percent === null ? null : Math.round(Number(attempt.percent));
  // Marking goes first: while it is still needed, neither passed nor failed is said, and the
  // sentence with the score is held back too.
  const [word, tone] = needsMarking
    ? (['quiz.needsMarking', 'accent'] as const)
    : isPassing
      ? (['quiz.passed', 'positive'] as const)
      : (['quiz.notPassed', 'caution'] as const);
  // Goes to the known course, else one step back, else to the list of courses, so the button works
  // without any history.
  const goBack = () => {
    if (courseId) router.dismissTo(childPage(studentId, 'courses', courseId));
    else if (router.canGoBack()) router.back();
    else router.replace(childPage(studentId, 'courses'));
  };
  return (
    <>
      <StatRow>
        <Stat
          icon="star"
          label={t('quiz.handedIn')}
          value={percent === null ? '—' : `${percent}%`}
          detail={t(word)}
          tone={tone}
        />
      </StatRow>
      {percent !== null && !needsMarking && (
        <Text style={{ textAlign: 'center' }}>{t('quiz.scored', { percent })}</Text>
      )}
      <Button variant="tinted" label={t('quiz.back')} onPress={goBack} />
    </>
  );
}
