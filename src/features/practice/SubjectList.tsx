/*
 * Groups papers by subject and stream and lists each group as one row with its number of papers,
 * its best score and a note if a paper is under way. The key from subjectKeyOf forms the groups,
 * identifies the row and travels as the `subject` parameter, so whoever reads that parameter has
 * to compare it with the same function.
 */
import { router } from 'expo-router';
import type { PracticePaper } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { dotted } from '@/ui/words';
import { useNames } from './names';

/** A stream's own papers stand apart from those of both streams. */
export const subjectKeyOf = ({ subject, stream }: PracticePaper) => `${subject}|${stream ?? null}`;

/** The papers of each subject, in the order in which the subjects come up. */
export const bySubject = (papers: readonly PracticePaper[]): PracticePaper[][] =>
  [...new Set(papers.map(subjectKeyOf))].map(key => papers.filter(paper => subjectKeyOf(paper) === key));

/**
 * No group may be empty, since key and title come from its first paper; bySubject makes none.
 */
type SubjectListProps = { subjects: PracticePaper[][]; grade: string; studentId: string | null };

export function SubjectList({ subjects, grade, studentId }: SubjectListProps) {
  const t = useWebT('practice');
  const { name } = useNames();
  return (
    <Section title={t('practiceSubjects')}>
      {subjects.map(papers => {
        // A missing best drops out, but a score of 0 stays: 55, null and 0 leave 55 and 0. With no
        // score left Math.max would give -Infinity, hence the length check below.
        const scores = papers.flatMap(({ best }) => best ?? []);
        const subject = subjectKeyOf(papers[0]);
        return (
          <Row
            key={subject}
            icon="books"
            title={name(papers[0])}
            detail={dotted(
              t('practicePapers', { count: papers.length }),
              scores.length > 0 && `${t('practiceBest')} ${Math.max(...scores)}%`,
              papers.some(({ runningAttemptId }) => runningAttemptId) && t('practiceCarryOn'),
            )}
            onPress={() =>
              router.push({
                pathname: '/exam-practice',
                params: { subject, grade, ...(studentId && { studentId }) },
              })
            }
          />
        );
      })}
    </Section>
  );
}
