/*
 * Renders an application looked up by its tracking code: its status, key dates, outstanding
 * documents and history, with ways to reopen or withdraw it. The status picks the banner's words
 * and decides which actions appear, through the two status lists below. Reopening hands the whole
 * application to the caller. Withdrawing goes through a sheet that asks for a reason; that reason
 * is passed to the change that calls the school. Nothing here copies the application into state,
 * so what is shown follows the prop.
 */
import { StyleSheet, View } from 'react-native';
import type { ApplicationStatus } from '@/client/endpoints/admissions';
import { apply } from '@/client/endpoints/apply';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Fact, FactGrid } from '@/ui/Fact';
import { Pill } from '@/ui/Pill';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { applicationStatus } from '@/features/admissions/status';
import { formatDate, formatDateTime } from '@/ui/dates';
import { humanise, sentences } from '@/ui/words';

/** An application as its tracking code shows it. */
export interface TrackedApplication {
  id: string;
  studentName: string;
  gradeLevel: { name: string };
  cycle: { name: string };
  status: ApplicationStatus;
  /**
   * Whenever this is set, the status banner adds a "Please confirm by" sentence; the status itself
   * is not consulted for that.
   */
  offerExpiresOn?: string | null;
  /** None until it has been sent in. */
  applicationNumber?: string | null;
  submittedAt?: string | null;
  interviewAt?: string | null;
  decision?: string | null;
  /** What the school still needs. */
  outstandingDocuments: { label: string }[];
  /**
   * Shown in the order given, without sorting. An entry with no note shows its date alone, because
   * empty parts are filtered out before they are joined by a line break.
   */
  timeline: { type: string; note?: string | null; at: string }[];
}

/**
 * The Record type makes the compiler ask for a line when a status is added. At run time a status
 * that is not listed falls back to its humanised name, so the banner still has a title.
 */
const FAMILY_STATUS_LINES: Record<ApplicationStatus, string> = {
  DRAFT: 'This application has not been sent in yet.',
  SUBMITTED: 'The school has it and will start reviewing shortly.',
  UNDER_REVIEW: 'The school is reading it now.',
  DOCUMENTS_REQUIRED: 'The school has asked for something more. Reopen the form to add it.',
  INTERVIEW_SCHEDULED: 'An interview has been arranged.',
  ACCEPTED: 'A place has been offered.',
  WAITLISTED: 'On the waiting list. The school will be in touch if a place comes up.',
  REJECTED: 'The application was not successful this time.',
  WITHDRAWN: 'This application was withdrawn.',
  ENROLLED: 'Enrolled. Welcome.',
};

/**
 * Statuses in which the status banner offers to reopen the form, provided no document is
 * outstanding. With one outstanding, the "Still needed" banner carries that button instead, so it
 * does not appear twice.
 */
const TO_GO_ON: readonly ApplicationStatus[] = ['DRAFT', 'DOCUMENTS_REQUIRED'];
/**
 * Statuses that hide the withdraw button. DRAFT is among them although it can still go on: it has
 * not been sent in, and the list serves no other purpose here.
 */
const FINAL: readonly ApplicationStatus[] = ['DRAFT', 'REJECTED', 'WITHDRAWN', 'ENROLLED'];

type TrackedProps = {
  school: string;
  code: string;
  application: TrackedApplication;
  onReopen: (application: TrackedApplication) => void;
};

/** Where an application stands, in the family's words. */
export function Tracked({ school, code, application, onReopen }: TrackedProps) {
  const { id, studentName, gradeLevel, cycle, status, offerExpiresOn, timeline } = application;
  const { outstandingDocuments: missing } = application;
  const reopen = { label: 'Reopen the application', onPress: () => onReopen(application) };
  const withdrawing = useSheet();
  // The reason typed in the sheet arrives through withdraw.send. The touched key has no id, so it
  // is the shared beginning of what applicationKey builds for applications at this school.
  const withdraw = useChange((reason: string) => apply.withdraw(school, id, code, reason), {
    touches: [['apply', school]],
    // Reads the application again by its code to tell whether the withdrawal took effect.
    // WITHDRAWN yields the application itself, while for instance UNDER_REVIEW yields false.
    lookUp: async () => {
      const now = await apply.track<TrackedApplication>(school, code);
      return now.status === 'WITHDRAWN' && now;
    },
  });
  return (
    <>
      <Card style={styles.card}>
        <View style={styles.head}>
          <View style={styles.words}>
            <Text variant="headline" role="heading">
              {studentName}
            </Text>
            <Text variant="footnote" tone="secondary">
              {`${gradeLevel.name} · ${cycle.name}`}
            </Text>
          </View>
          <Pill {...applicationStatus(status)} />
        </View>
        <Banner
          tone={status === 'REJECTED' ? 'caution' : 'accent'}
          title={sentences(
            FAMILY_STATUS_LINES[status] ?? humanise(status),
            offerExpiresOn && `Please confirm by ${formatDate(offerExpiresOn)}.`,
          )}
          // What is still to be done may be no paper.
          action={TO_GO_ON.includes(status) && !missing.length ? reopen : undefined}
        />
        <FactGrid>
          <Fact label="Application number" value={application.applicationNumber || 'Not sent in'} />
          <Fact label="Sent in" value={formatDate(application.submittedAt)} />
          <Fact label="Interview" value={formatDateTime(application.interviewAt)} />
          <Fact label="Decision" value={application.decision ? humanise(application.decision) : 'Not yet'} />
        </FactGrid>
        {missing.length > 0 && (
          <Banner
            tone="caution"
            title={`Still needed: ${missing.map(({ label }) => label).join(', ')}.`}
            action={reopen}
          />
        )}
        {!FINAL.includes(status) && (
          <Button variant="plain" label="Withdraw this application" onPress={() => withdrawing.open()} />
        )}
      </Card>
      {timeline.length > 0 && (
        <Section title="What has happened">
          {timeline.map(({ type, note, at }, index) => (
            <Row
              key={index}
              sentences
              icon="clock"
              hue="slate"
              title={humanise(type)}
              detail={[note, at && formatDateTime(at)].filter(Boolean).join('\n')}
            />
          ))}
        </Section>
      )}
      {withdrawing.show((_, close) => (
        <ReasonSheet
          onClose={close}
          title="Withdraw this application"
          about={studentName}
          description="The school stops considering it. This cannot be undone; to apply again you would start a new application. The school sees your reason."
          confirmLabel="Withdraw it"
          destructive
          placeholder="We have accepted a place at another school"
          onConfirm={withdraw.send}
        />
      ))}
    </>
  );
}

/**
 * The words take the width that the pill leaves, so a long name wraps within its own column, and
 * the pill stays level with the first line.
 */
const styles = StyleSheet.create({
  card: { gap: space.lg },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  words: { flex: 1, gap: 2 },
});
