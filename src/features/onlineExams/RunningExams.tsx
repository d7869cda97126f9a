/*
 * Lists the exams that a proctor can watch now and hands the one tapped to the caller. It asks the
 * site for its exams every minute while the screen has focus, and isRunning narrows them down at
 * render.
 */
import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { useNow } from '@/ui/now';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { examSite, type SiteExam } from './examSite';
import { isRunning } from './proctoring';

export function RunningExams({ onChoose }: { onChoose: (exam: SiteExam) => void }) {
  const exams = useQuery({
    queryKey: ['exam-site', 'exams'],
    queryFn: examSite.exams,
    refetchInterval: 60_000,
    enabled: useIsFocused(),
  });
  const now = useNow();
  return (
    <Reading of={exams} loading={3} strict>
      {all => {
        // Filtered here and not in the query, so Reading judges the full answer. When exams exist
        // but none is running, the row below has to say so.
        const running = all.filter(exam => isRunning(exam, now));
        return (
          <Section title="Running now">
            {running.map(exam => (
              <Row
                key={exam.id}
                icon="shield"
                title={exam.title}
                detail={`${exam.candidates} candidates`}
                onPress={() => onChoose(exam)}
              />
            ))}
            {!running.length && <Row title="No exams of yours are running now." />}
          </Section>
        );
      }}
    </Reading>
  );
}
