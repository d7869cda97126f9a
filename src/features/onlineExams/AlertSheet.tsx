/*
 * Lets a proctor act on one alert of an exam. Acknowledging is sent at once, while confirming,
 * escalating and dismissing first open a second sheet that asks for a reason. All four go through
 * the same change, which closes the alert's sheet when done; closing only the reason sheet leads
 * back to the alert.
 */
import { Button } from '@/ui/Button';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { useNow } from '@/ui/now';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { examSite, type AlertAction, type ExamAlert } from './examSite';
import { ageOf } from './proctoring';

const DONE: Record<AlertAction, string> = {
  ACK: 'Acknowledged',
  CONFIRM: 'Sent for review',
  ESCALATE: 'Escalated',
  DISMISS: 'Dismissed',
};

/** How an alert stands afterwards among the open ones; what is settled is not there any more. */
const LEFT_AS: Partial<Record<AlertAction, string>> = { ACK: 'ACKNOWLEDGED', ESCALATE: 'ESCALATED' };

/** What is asked before an alert is settled. */
const QUESTIONS = {
  CONFIRM: { title: 'What did you see?', confirmLabel: 'Confirm' },
  ESCALATE: { title: 'Why escalate?', confirmLabel: 'Escalate' },
  DISMISS: { title: 'Why dismiss it?', confirmLabel: 'Dismiss', destructive: true },
};

export function AlertSheet({
  alert,
  examId,
  onClose,
}: {
  /**
   * Its status decides whether acknowledging is offered: only an alert that is still NEW has that
   * button.
   */
  alert: ExamAlert;
  examId: string;
  onClose: () => void;
}) {
  const now = useNow();
  /** Above the alert, which is there again when nothing is decided. */
  const deciding = useSheet<keyof typeof QUESTIONS>();
  // The key under touches is the one Alerts reads its list with, so the two must stay alike.
  const act = useChange(
    ({ action, reason }: { action: AlertAction; reason?: string }) => examSite.act(alert.id, action, reason),
    {
      touches: [['exam-site', 'alerts', examId]],
      // Tells from a fresh list whether the action took hold. After ACK the alert must be there as
      // ACKNOWLEDGED.
      lookUp: async ({ action }) => {
        const held = (await examSite.alerts(examId)).find(({ id }) => id === alert.id);
        // CONFIRM and DISMISS have no entry in LEFT_AS, so they count as done when the alert is
        // gone: undefined equals undefined. If it is still listed as NEW, the comparison is false.
        return held?.status === LEFT_AS[action];
      },
      // The message depends on the action that was sent, not on the answer, which is ignored.
      done: (_, { action }) => DONE[action],
      failed: 'Could not save',
      onDone: onClose,
    },
  );
  return (
    <>
      <Sheet
        onClose={onClose}
        title={alert.label}
        subtitle={`${alert.severity.toLowerCase()} · ${ageOf(alert, now)}`}
      >
        <Text variant="footnote" tone="secondary">
          Decide after looking. Dismissing, confirming and escalating each need a short reason, which the
          review keeps.
        </Text>
        {alert.status === 'NEW' && (
          <Button
            variant="tinted"
            label="Acknowledge — I am looking"
            busy={act.busy}
            onPress={() => act.run({ action: 'ACK' })}
          />
        )}
        <Button label="Confirm — send for review" onPress={() => deciding.open('CONFIRM')} />
        <Button variant="tinted" label="Escalate to the lead" onPress={() => deciding.open('ESCALATE')} />
        <Button
          variant="destructive"
          label="Dismiss — nothing wrong"
          onPress={() => deciding.open('DISMISS')}
        />
      </Sheet>
      {deciding.show((action, close) => (
        <ReasonSheet
          {...QUESTIONS[action]}
          about={alert.label}
          onConfirm={reason => act.send({ action, reason })}
          onClose={close}
        />
      ))}
    </>
  );
}
