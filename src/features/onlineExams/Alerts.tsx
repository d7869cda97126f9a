/*
 * Shows the open alerts of one exam and reads them again every ten seconds while the screen is in
 * front. Pressing a row opens the sheet where the alert is acted on, and that sheet touches the
 * same query, so the list follows what was decided. A button below leads to the full proctor
 * screen, whether or not the alerts could be read.
 */
import { useQuery } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router';
import { Button } from '@/ui/Button';
import { useNow } from '@/ui/now';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { AlertSheet } from './AlertSheet';
import { examSite, type ExamAlert, type SiteExam } from './examSite';
import { useExamSite } from './OpenExamSite';
import { ageOf, hueOf, toneOf } from './proctoring';

/** What the cameras of one exam noticed and nobody has settled yet. */
export function Alerts({ exam, onBack }: { exam: SiteExam; onBack: () => void }) {
  // AlertSheet names this same key in its touches; with another key here, a settled alert would
  // stay until the next poll.
  const alerts = useQuery({
    queryKey: ['exam-site', 'alerts', exam.id],
    queryFn: () => examSite.alerts(exam.id),
    refetchInterval: 10_000,
    enabled: useIsFocused(),
  });
  // The age of each alert is worked out from this moment at every render.
  const now = useNow();
  const site = useExamSite('Could not reach the exam site');
  // Holds the alert itself, not its id, and is shown outside the list, so the sheet does not need
  // its row to stay there.
  const sheet = useSheet<ExamAlert>();
  return (
    <>
      <Reading of={alerts} loading={3} tellsFailure>
        {open => (
          <Section title="Open alerts" action={{ label: 'All exams', onPress: onBack }} footer={exam.title}>
            {open.map(alert => (
              <Row
                key={alert.id}
                icon="warning"
                hue={hueOf(alert)}
                title={alert.label}
                detail={dotted(
                  ageOf(alert, now),
                  alert.count > 1 && `${alert.count}×`,
                  alert.status.toLowerCase(),
                )}
                accessory={<Pill label={alert.severity.toLowerCase()} tone={toneOf(alert)} />}
                onPress={() => sheet.open(alert)}
              />
            ))}
            {!open.length && <Row icon="check" hue="green" title="Nothing needs you right now." />}
          </Section>
        )}
      </Reading>
      <Button
        variant="plain"
        label="Open the full proctor screen"
        busy={site.busy}
        onPress={() => site.run(exam.id)}
      />
      {sheet.show((alert, close) => (
        <AlertSheet alert={alert} examId={exam.id} onClose={close} />
      ))}
    </>
  );
}
