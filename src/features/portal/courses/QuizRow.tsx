import { useI18n } from '@/i18n/app';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { standingOf, type QuizSummary } from '@/features/portal/quizzes/quiz';
import { shortDate } from '@/ui/dates';
import { useNow } from '@/ui/now';
import { firstTapOnly } from '@/ui/tapped';
import { dotted } from '@/ui/words';

interface QuizRowProps {
  quiz: QuizSummary;
  /** The year of its subject is over. */
  locked: boolean;
  onOpen: () => void;
}

export function QuizRow({ quiz, locked, onOpen }: QuizRowProps) {
  const { t, locale } = useI18n();
  const { title, timeLimitMinutes, opensAt, maxAttempts } = quiz;
  const { isEarly, isOver, isOpen, used, best } = standingOf(quiz, useNow());
  return (
    <Row
      icon="star"
      hue="indigo"
      title={title}
      detail={dotted(
        !!timeLimitMinutes && t('courses.minutes', { count: timeLimitMinutes }),
        isEarly && t('courses.opens', { date: shortDate(opensAt!, locale) }),
        isOver && t('courses.closed'),
        used ? t('courses.tries', { used, max: maxAttempts }) : t('courses.notTried'),
      )}
      accessory={best !== null && <Pill tone="accent" label={t('courses.best', { percent: best })} />}
      // Opening it starts its clock and takes a try.
      onPress={isOpen && !locked ? firstTapOnly(onOpen) : undefined}
    />
  );
}
