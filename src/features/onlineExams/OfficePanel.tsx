/*
 * Gives the office its controls for online exams. While they are off there is a single button to
 * switch them on; once on, the lists can be sent again, the exams switched off, and the latest
 * results received are shown. The panel does not keep the on or off state itself: it comes in as
 * isOn, so the view turns over only when the caller's status has been read again.
 */
import { useQuery } from '@tanstack/react-query';
import { onlineExams, type ExamDelivery, type RosterSent } from '@/client/endpoints/onlineExams';
import { ask } from '@/device/question';
import { useLocale } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { useChange } from '@/ui/useChange';
import { momentOf } from './moments';

/**
 * The status, the pupils' summaries and the deliveries all have keys that begin with this word, so
 * one entry covers them.
 */
const TOUCHES = [['online-exams']];
/**
 * The most deliveries shown at once; the rest of the answer is cut off, in the order it came.
 */
const SHOWN = 15;

/** Switches online exams on and off, and sends the class lists to the exam site. */
export function OfficePanel({ isOn, lastSent }: { isOn: boolean; lastSent: string | null }) {
  const locale = useLocale();
  const switchOn = useChange(onlineExams.enable, {
    touches: TOUCHES,
    // Switching on answers with the same counts as sending the lists, since the lists go out with
    // it.
    done: ({ classes, people }: RosterSent) => [
      'Online exams are on',
      `${classes} classes and ${people} people sent.`,
    ],
    failed: 'Could not switch it on',
  });
  const sendLists = useChange(onlineExams.sync, {
    touches: TOUCHES,
    done: ({ classes, people }: RosterSent) => ['Class lists sent', `${classes} classes, ${people} people.`],
    failed: 'Could not send the class lists',
  });
  // Has no words for success; the panel changing to its off view shows it.
  const switchOff = useChange(onlineExams.disable, {
    touches: TOUCHES,
    failed: 'Could not switch it off',
  });
  // Only a yes goes on to the change; after any other answer nothing is sent.
  const askThenSwitchOff = async () => {
    const isSure = await ask({
      title: 'Switch online exams off?',
      message: 'Nobody can open the exam site from here until it is on again. Exam records are kept.',
      yes: 'Switch off',
      no: 'Cancel',
      destructive: true,
    });
    if (isSure) switchOff.run();
  };

  // Returning here also keeps Deliveries from being mounted, so its query does not run while exams
  // are off.
  if (!isOn) {
    return (
      <Section
        plain
        title="For the office"
        footer="Sends this year’s classes, students and teachers to the exam site. Everyone then opens it from here with their school account."
      >
        <Button label="Switch on online exams" busy={switchOn.busy} onPress={switchOn.run} />
      </Section>
    );
  }
  return (
    <>
      <Section
        title="For the office"
        footer={`Released marks come back as draft assessments for the subject teacher to publish.${lastSent ? ` Class lists last sent ${momentOf(lastSent, locale)}.` : ''}`}
      >
        <Row
          icon="refresh"
          title="Send class lists now"
          accessory={sendLists.busy && <Pill label="Sending…" />}
          onPress={sendLists.run}
        />
        <Row icon="close" hue="rose" title="Switch off" destructive onPress={() => void askThenSwitchOff()} />
      </Section>
      <Deliveries />
    </>
  );
}

/**
 * Stays away while loading, after a failed read and when nothing has come in, because data is an
 * empty list in each case. A delivery's note takes the place of its time.
 */
function Deliveries() {
  const locale = useLocale();
  const { data = [] } = useQuery({
    queryKey: ['online-exams', 'deliveries'],
    queryFn: onlineExams.deliveries,
  });
  if (!data.length) return null;
  return (
    <Section title="Results received">
      {data.slice(0, SHOWN).map(delivery => (
        <Row
          key={delivery.id}
          title={`${delivery.examTitle || 'Exam'} · ${Math.round(delivery.percent)}%`}
          detail={delivery.note || momentOf(delivery.receivedAt, locale)}
          note={<Received delivery={delivery} />}
        />
      ))}
    </Section>
  );
}

/**
 * The status is looked at before the note, so a delivery that was not processed shows as failed
 * even when it has a note.
 */
function Received({ delivery: { status, note } }: { delivery: ExamDelivery }) {
  if (status !== 'PROCESSED') return <Pill label="Failed" tone="critical" />;
  // A processed delivery with a note is marked as kept; only one without a note is said to be in
  // the gradebook.
  return note ? <Pill label="Kept" /> : <Pill label="In gradebook" tone="positive" />;
}
