import { useMutation, useQuery } from '@tanstack/react-query';
import { Stack } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { errorText } from '@/client/errorText';
import { Failed } from '@/ui/Failed';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Fact, FactGrid } from '@/ui/Fact';
import { formatDate, humanise } from '@/ui/format';
import { asNumber } from '@/ui/lists';
import { Pill } from '@/ui/Pill';
import { Screen, type ScreenProps } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useToast } from '@/ui/toast';
import { CommentsSheet } from './CommentsSheet';
import { PrintedPage } from './PrintedPage';
import { type CardSubject, type ReportCardDetail, type ReportCardPrintout } from './reportCardDetail';

interface ReportCardStaffScreenProps {
  enrollmentId: string;
  termId?: string;
}

/** One pupil's card of one term, as the family will get it, with what staff may still add. */
export function ReportCardStaffScreen({ enrollmentId, termId }: ReportCardStaffScreenProps) {
  const { t } = useI18n();
  const toast = useToast();
  const can = useCan();
  const { id: myId } = useSignedIn().snapshot.user;
  const [isCommenting, setCommenting] = useState(false);
  const detail = useQuery({
    queryKey: ['gradebook', 'card', enrollmentId, termId],
    queryFn: () => gradebook.card<ReportCardDetail>(enrollmentId, termId!),
    enabled: !!termId,
    retry: false,
  });
  const [printout, setPrintout] = useState<ReportCardPrintout | null>(null);
  const print = useMutation({
    mutationFn: () => gradebook.printCard<ReportCardPrintout>(enrollmentId, termId!),
    onSuccess: setPrintout,
    onError: error => toast.error('Could not open the printout', errorText(error, t)),
  });

  if (!termId) {
    return (
      <Page>
        <StateView icon="warning" title="Open this card from the results page." />
      </Page>
    );
  }
  if (!detail.data) {
    const { error, isFetching, refetch } = detail;
    return (
      <Page onRefresh={refetch}>
        {error && !isFetching ? <Failed error={error} retry={refetch} /> : <StateView loading />}
      </Page>
    );
  }
  const { card, subjects, term, school } = detail.data;
  const isPrincipal = can('gradebook:update', 'FULL');
  const isPublished = card.status === 'PUBLISHED';
  const name = `${card.student.firstName} ${card.student.lastName}`;
  const termParts = [term?.name, term?.academicYear?.label];

  return (
    <Page title={name} refreshing={detail.isRefetching} onRefresh={detail.refetch}>
      <View style={{ gap: space.lg }}>
        <View style={styles.line}>
          <Text variant="subhead" tone="secondary" style={{ flex: 1 }}>
            {card.section.name} · {termParts.filter(Boolean).join(' ')}
          </Text>
          <Pill label={card.status.toLowerCase()} tone={isPublished ? 'positive' : 'caution'} />
        </View>
        {!isPublished && (
          <Banner tone="caution" title="This card has not been published. The family cannot see it yet." />
        )}
        <View style={{ flexDirection: 'row', gap: space.md }}>
          {!isPublished && (isPrincipal || card.section.classTeacherId === myId) && (
            <Button
              variant="tinted"
              icon="edit"
              label="Write comments"
              onPress={() => setCommenting(true)}
              style={styles.button}
            />
          )}
          <Button
            variant="tinted"
            icon="print"
            label={printout ? 'Refresh printout' : 'Printout'}
            onPress={() => print.mutate()}
            style={styles.button}
          />
        </View>
      </View>
      {printout && <PrintedPage {...printout} title={name} />}

      <Card style={{ gap: space.lg }}>
        <View style={{ gap: 2 }}>
          <Text variant="headline">{school?.name ?? 'School'}</Text>
          <Text variant="subhead" tone="secondary">
            {['Report card', ...termParts].filter(Boolean).join(' · ')}
            {term && ` · ${formatDate(term.startsOn)} – ${formatDate(term.endsOn)}`}
          </Text>
        </View>
        <FactGrid>
          <Fact
            label="Student"
            value={[card.student.firstName, card.student.middleName, card.student.lastName]
              .filter(Boolean)
              .join(' ')}
          />
          {card.student.fullNameAmharic && <Fact label="ስም" value={card.student.fullNameAmharic} />}
          <Fact label="Student number" value={card.student.studentNumber} />
          <Fact label="Class" value={card.section.name} />
          <Fact label="Date of birth" value={formatDate(card.student.dateOfBirth)} />
        </FactGrid>
      </Card>
      <Section title="Subjects">
        {subjects.map(subject => (
          <SubjectRow key={subject.id} subject={subject} isRanked={card.classRank !== null} />
        ))}
      </Section>
      <Card>
        <FactGrid>
          <Fact label="Average" value={`${asNumber(card.averagePercent).toFixed(2)}%`} />
          <Fact label="GPA" value={asNumber(card.gpa).toFixed(2)} />
          <Fact label="Subjects passed" value={`${card.subjectsPassed} of ${card.subjectsTotal}`} />
          <Fact
            label="Attendance"
            value={
              card.attendanceTotal === 0 ? 'Not recorded' : `${asNumber(card.attendancePercent).toFixed(1)}%`
            }
          />
          {card.classRank !== null && (
            <Fact label="Position in class" value={`${card.classRank} of ${card.classSize}`} />
          )}
          {card.conduct && <Fact label="Conduct" value={humanise(card.conduct)} />}
        </FactGrid>
      </Card>
      {(card.classTeacherComment || card.principalComment) && (
        <Card style={{ gap: space.lg }}>
          {card.classTeacherComment && <Fact label="Class teacher" value={card.classTeacherComment} />}
          {card.principalComment && <Fact label="Principal" value={card.principalComment} />}
        </Card>
      )}
      <Text variant="footnote" tone="secondary" style={{ textAlign: 'center' }}>
        {card.publishedAt ? `Issued ${formatDate(card.publishedAt)}` : 'Not yet issued'}
      </Text>
      <CommentsSheet
        open={isCommenting}
        onClose={() => setCommenting(false)}
        cardId={card.id}
        principal={isPrincipal}
        current={{
          classTeacherComment: card.classTeacherComment ?? '',
          principalComment: card.principalComment ?? '',
          conduct: card.conduct ?? '',
        }}
      />
    </Page>
  );
}

const Page = ({ title = '', children, ...page }: ScreenProps & { title?: string }) => (
  <Screen {...page}>
    <Stack.Screen options={{ title }} />
    {children}
  </Screen>
);

const figure = (percent: number | string | null) => (percent === null ? '—' : asNumber(percent).toFixed(1));

function SubjectRow({ subject, isRanked }: { subject: CardSubject; isRanked: boolean }) {
  const palette = usePalette();
  const failed = !subject.isPassing && { color: palette.critical };
  const detail = `Coursework ${figure(subject.continuousPercent)} · Exam ${figure(subject.examinationPercent)}`;
  return (
    <View
      style={[
        styles.subject,
        { borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: palette.separator },
      ]}
    >
      <View style={{ flex: 1, gap: 2 }}>
        <Text>{subject.subject.name}</Text>
        <Text variant="footnote" tone="secondary">
          {detail}
          {isRanked && ` · rank ${subject.subjectRank ?? '—'}`}
        </Text>
      </View>
      <View style={{ alignItems: 'flex-end' }}>
        <Text variant="title3" style={[styles.figures, failed]}>
          {figure(subject.finalPercent)}
        </Text>
        <Text variant="footnote" tone="secondary" style={[{ fontWeight: '600' }, failed]}>
          {subject.letter}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  // Both labels fit side by side.
  button: { flex: 1, paddingHorizontal: space.sm },
  subject: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
  },
  figures: { fontVariant: ['tabular-nums'] },
});
