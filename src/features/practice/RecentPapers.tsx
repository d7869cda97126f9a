/*
 * Lists attempts as rows in the order in which they come, each with its grade, date and score, and
 * opens the attempt that is tapped. With a child, the heading carries the child's name and the
 * route gets studentId as well; without one, that parameter is left out altogether.
 */
import { router } from 'expo-router';
import type { PracticeLibrary } from '@/client/endpoints/practice';
import { useLocale, useWebT } from '@/i18n/web';
import { platformLocale } from '@/ui/calendar';
import { formatDateShort } from '@/ui/dates';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useNames } from './names';

type RecentPapersProps = {
  attempts: PracticeLibrary['attempts'];
  /** Whose they are, for a parent. */
  child: { id: string; name: string } | null;
};

/** What was handed in lately, to be looked through again. */
export function RecentPapers({ attempts, child }: RecentPapersProps) {
  const t = useWebT('practice');
  const locale = platformLocale(useLocale());
  const { name, when } = useNames();
  return (
    <Section title={child ? t('childRecent', { name: child.name }) : t('practiceRecent')}>
      {attempts.map(attempt => {
        // `correct` may be missing and then counts as 0, so a paper of 40 questions shows 0/40.
        // The whole attempt is still needed below, for name and when.
        const { id: attemptId, grade, submittedAt, correct, total } = attempt;
        return (
          <Row
            key={attemptId}
            icon="check"
            hue="green"
            title={`${name(attempt)} · ${t('grade')} ${grade}`}
            detail={`${when(attempt)} · ${formatDateShort(submittedAt, locale)}`}
            value={`${correct ?? 0}/${total}`}
            onPress={() =>
              router.push({
                pathname: '/exam-practice/[attemptId]',
                params: { attemptId, ...(child && { studentId: child.id }) },
              })
            }
          />
        );
      })}
    </Section>
  );
}
