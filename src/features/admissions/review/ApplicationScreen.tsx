/*
 * Reads one application by its id and stacks all its sections on a single screen. One query feeds
 * them, so they describe the same reading of the application; `ReviewActions` is also given the
 * query itself. `Standing` comes first and chooses its banners from the status and the decision,
 * followed by the actions, the family's answers, the papers and the history.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { path } from '@/client/adapter';
import { Banner } from '@/ui/Banner';
import { formatDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { humanise, sentences } from '@/ui/words';
import { applicationStatus } from '../status';
import { readApplication, type AdmissionApplication } from './application';
import {
  ChildFacts,
  FamilyRows,
  HealthFacts,
  History,
  InterviewRows,
  RestFacts,
  SchoolFacts,
} from './Answers';
import { Papers } from './Papers';
import { ReviewActions } from './ReviewActions';

/** One family's application, with all that the office does about it. */
export function ApplicationScreen({ id }: { id: string }) {
  // The id is part of the key, so two applications never share a cache entry. The leading
  // 'admissions' matters too: the review sheets name that prefix in `touches`, and query keys are
  // matched by prefix.
  const reading = useQuery({
    queryKey: ['admissions', 'application', id],
    queryFn: () => readApplication(id),
  });
  // The title is undefined until the first reading arrives; the sections are built from the
  // application that `Reading` hands to its child.
  return (
    <Screen title={reading.data?.studentName} shows={[reading]} gap="xl">
      <Reading of={reading} loading={<StateView loading />} failed="No such application">
        {application => (
          <>
            <Standing application={application} />
            <ReviewActions application={application} reading={reading} />
            <ChildFacts application={application} />
            <FamilyRows application={application} />
            <SchoolFacts application={application} />
            <Papers application={application} />
            <HealthFacts application={application} />
            <RestFacts application={application} />
            <InterviewRows application={application} />
            <History application={application} />
          </>
        )}
      </Reading>
    </Screen>
  );
}

/** How far it has come. */
function Standing({ application }: { application: AdmissionApplication }) {
  // The number decides the first line: with one it reads "number · year group", without one "Not
  // sent in yet." The cycle's name goes on a second line when there is one.
  const { applicationNumber, gradeLevel, cycle, status, completedStep, studentId } = application;
  const { decision, decidedAt, decisionReason, offerExpiresOn } = application;
  // Either part may be absent. A reason made only of spaces is trimmed away, and if nothing is
  // left the banner gets no detail at all.
  const decisionDetail = sentences(
    decisionReason?.trim(),
    offerExpiresOn && `The offer expires on ${formatDate(offerExpiresOn)}.`,
  );
  // The banners are independent conditions, so an enrolled application with an accepted decision
  // shows both. The register banner also needs `studentId`, because its link is built from it.
  return (
    <View style={styles.standing}>
      <View style={styles.head}>
        <Text variant="callout" tone="secondary" style={styles.words}>
          {[
            applicationNumber ? `${applicationNumber} · ${gradeLevel?.name ?? ''}` : 'Not sent in yet.',
            cycle?.name,
          ]
            .filter(Boolean)
            .join('\n')}
        </Text>
        <Pill {...applicationStatus(status)} />
      </View>
      {status === 'DRAFT' && (
        <Banner
          title="The family has not sent this in yet."
          detail={`They are on step ${completedStep} of six.`}
        />
      )}
      {decision && (
        <Banner
          tone={decision === 'ACCEPT' ? 'positive' : 'caution'}
          title={`${humanise(decision)}${decidedAt ? ` on ${formatDate(decidedAt)}` : ''}`}
          detail={decisionDetail || undefined}
        />
      )}
      {status === 'ENROLLED' && studentId && (
        <Banner
          tone="positive"
          title="Now on the register."
          action={{ label: 'Open the student', onPress: () => router.push(path('/students', studentId)) }}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  standing: { gap: space.md },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  words: { flex: 1 },
});
