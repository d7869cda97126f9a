/*
 * Shows the exams ahead and the released results from one summary, for the signed-in pupil or for
 * the child whose id is given. The id decides two things: whose summary is fetched, and whether
 * the exams can be started from here. An empty part still gets its heading and a row that says
 * there is none.
 */
import { useQuery } from '@tanstack/react-query';
import { onlineExams, type ExamSummary } from '@/client/endpoints/onlineExams';
import { useLocale, useWebT } from '@/i18n/web';
import { Banner } from '@/ui/Banner';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SkeletonList } from '@/ui/Skeleton';
import { dotted } from '@/ui/words';
import { OpenExamSite } from './OpenExamSite';
import { dayOf, momentOf } from './moments';

/** What a pupil will sit, and what was released: the signed-in pupil's own, or those of a parent's child. */
export function ExamsAhead({ studentId }: { studentId?: string }) {
  const t = useWebT('onlineExams');
  // Without an id the key ends in 'me', so a pupil's own summary and that of a child are cached
  // apart.
  const { data, isPending } = useQuery({
    queryKey: ['online-exams', 'summary', studentId ?? 'me'],
    queryFn: () => onlineExams.summary(studentId),
  });
  // Rows of skeleton stand here only during the first load; if that fails, nothing is drawn.
  if (!data) return isPending && <SkeletonList rows={3} />;
  return (
    <>
      {data.unavailable && <Banner tone="caution" title={t('unavailable')} />}
      <Section title={t('upcoming')}>
        {!data.upcoming.length && <Row title={t('none')} />}
        {data.upcoming.map(exam => (
          <Upcoming key={exam.id} exam={exam} isOwn={!studentId} />
        ))}
      </Section>
      <Section title={t('results')}>
        {!data.results.length && <Row title={t('none')} />}
        {data.results.map(result => (
          <Result key={result.resultId} result={result} />
        ))}
      </Section>
    </>
  );
}

/**
 * The button to start is there only for the pupil's own exams; a parent sees the same row without
 * it.
 */
function Upcoming({ exam, isOwn }: { exam: ExamSummary['upcoming'][number]; isOwn: boolean }) {
  const t = useWebT('onlineExams');
  const locale = useLocale();
  // The two moments and the length may each be missing, and then that part of the detail is left
  // out.
  const { id, title, windowOpenAt, windowCloseAt, durationMin } = exam;
  return (
    <Row
      icon="calendar"
      title={title}
      detail={dotted(
        windowOpenAt && t('opens', { date: momentOf(windowOpenAt, locale) }),
        windowCloseAt && t('closes', { date: momentOf(windowCloseAt, locale) }),
        durationMin && t('minutes', { n: durationMin }),
      )}
      below={isOwn && <OpenExamSite examId={id} label={t('start')} />}
    />
  );
}

/**
 * The percentage is rounded for display, so 79.6 shows as 80%.
 */
function Result({ result }: { result: ExamSummary['results'][number] }) {
  const t = useWebT('onlineExams');
  const locale = useLocale();
  // Here passed has three states: null means no verdict, so no pill is drawn, while false gives
  // the cautioning one.
  const { examTitle, releasedAt, percent, grade, passed } = result;
  return (
    <Row
      icon="chart"
      title={examTitle}
      detail={dayOf(releasedAt, locale)}
      value={dotted(`${Math.round(percent)}%`, grade)}
      note={
        passed !== null && (
          <Pill label={t(passed ? 'passed' : 'notPassed')} tone={passed ? 'positive' : 'caution'} />
        )
      }
    />
  );
}
