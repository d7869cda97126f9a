/*
 * Shows one quiz as a row with its time limit, opening state, tries and best result. standingOf
 * works out the state from the quiz and the current time, and that state decides both the words
 * shown and whether the row can be pressed. A press runs open, which may ask first and then hands
 * over to the caller's onOpen.
 */
import { useI18n } from '@/i18n/app';
import { confirm } from '@/ui/confirm';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { isRunning, standingOf, type QuizSummary } from '@/features/portal/quizzes/quiz';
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
  const { title, timeLimitMinutes, opensAt, maxAttempts, attempts } = quiz;
  const { isEarly, isOver, isOpen, used, best } = standingOf(quiz, useNow());
  // Opening it starts its clock and takes a try.
  const open = async () => {
    const [start, message] = [t('quizTry.start'), t('quizTry.takesOne', { title })];
    // With an attempt still running, the || stops before the dialog and onOpen runs at once;
    // otherwise a refusal leaves everything as it was.
    if (attempts.some(isRunning) || (await confirm(start, start, t('common.cancel'), message))) onOpen();
  };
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
      onPress={isOpen && !locked ? firstTapOnly(open) : undefined}
    />
  );
}
