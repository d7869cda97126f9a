/*
 * Shows staff the report card of one pupil for one term, and lets them print it or write comments
 * on it. The screen reads the card by enrolment and term, then hands the data to ReportCard with
 * two functions that fetch the card and its printout, so ReportCard needs neither id. A printout
 * is fetched only on request, is held in state, and is drawn above the card's figures. Saving
 * comments fetches it again if one is already on the page. Without a term no card is drawn, and a
 * notice takes its place.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { formatDate } from '@/ui/dates';
import { Fact, FactGrid } from '@/ui/Fact';
import { fullName, nameOf } from '@/ui/names';
import { asNumber } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useEdits } from '@/ui/useEdits';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';
import { dotted, humanise } from '@/ui/words';
import { CommentsSheet, type Remarks } from './CommentsSheet';
import { PrintedPage } from './PrintedPage';
import { type CardSubject, type ReportCardDetail, type ReportCardPrintout } from './reportCardDetail';

interface ReportCardStaffScreenProps {
  enrollmentId: string;
  termId?: string;
}

/** One pupil's card of one term, as the family will get it, with what staff may still add. */
export function ReportCardStaffScreen({ enrollmentId, termId }: ReportCardStaffScreenProps) {
  // The term is part of the key, so two terms of the same pupil are cached apart. A failed read is
  // not repeated automatically, because retry is off.
  const detail = useQuery({
    queryKey: ['gradebook', 'card', enrollmentId, termId],
    // The assertion on termId leans on `enabled` below, which keeps the query from starting by
    // itself while the term is missing.
    queryFn: () => gradebook.card<ReportCardDetail>(enrollmentId, termId!),
    enabled: !!termId,
    retry: false,
  });
  // This is undefined until the card has been read, and the screen's title stays empty for as
  // long.
  const student = detail.data?.card.student;
  return (
    <Screen title={student ? nameOf(student) : ''} shows={[detail]}>
      {termId ? (
        <Reading of={detail}>
          {data => (
            <ReportCard
              {...data}
              readCard={async () => (await gradebook.card<ReportCardDetail>(enrollmentId, termId)).card}
              readPrintout={() => gradebook.printCard(enrollmentId, termId)}
            />
          )}
        </Reading>
      ) : (
        <StateView icon="warning" title="Open this card from the results page." />
      )}
    </Screen>
  );
}

/**
 * ReportCard gets the fields of the detail spread out as props, with the two readers added beside
 * them.
 */
type ReportCardProps = ReportCardDetail & {
  /**
   * It resolves to the card alone and not to the whole detail, because the comments sheet is
   * opened with a card.
   */
  readCard: () => Promise<ReportCardDetail['card']>;
  /**
   * What it resolves to is spread into PrintedPage, so its fields must fit that component's props.
   * The title is given after the spread and therefore wins over one in the printout.
   */
  readPrintout: () => Promise<ReportCardPrintout>;
};

function ReportCard({ card, subjects, term, school, readCard, readPrintout }: ReportCardProps) {
  const can = useCan();
  const { id: myId } = useSignedIn().snapshot.user;
  // The sheet is opened with the card on the page, but its contents are drawn from `present`, the
  // value that `show` hands over. Use that one inside the sheet, not `card`.
  const commenting = useSheet(readCard);
  // They outlive the sheet until they are saved: a tap beside it loses nothing.
  const remarks = useEdits<Remarks>();
  useHeldPage(remarks.isEdited);
  // Null means that no printout has been asked for yet. The value decides the button's label,
  // whether a page is drawn, and whether saved comments lead to another print.
  const [printout, setPrintout] = useState<ReportCardPrintout | null>(null);
  // This runs from the button and after comments are saved. The new printout replaces the old one
  // in state, and when its html differs PrintedPage covers the sheet with a spinner until the new
  // html has loaded.
  const print = useChange(readPrintout, {
    failed: 'Could not open the printout',
    onDone: setPrintout,
  });
  // Full rights to update the gradebook count as being the principal here. They open the comments
  // for a card of any class, while other staff must be the class teacher of the card's section.
  // Once the card is published, neither gets the button.
  const isPrincipal = can('gradebook:update', 'FULL');
  // Any other status counts as unpublished: an APPROVED card still shows the caution banner and a
  // pill that reads "approved".
  const isPublished = card.status === 'PUBLISHED';
  const name = nameOf(card.student);
  // Either part is undefined when the term, its name or its year is missing. The line at the top
  // filters such gaps out itself, while the titles leave them to `dotted`.
  const termParts = [term?.name, term?.academicYear?.label];

  return (
    <>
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
        <ButtonPair>
          {!isPublished && (isPrincipal || card.section.classTeacherId === myId) && (
            <Button
              variant="tinted"
              icon="edit"
              label="Write comments"
              onPress={() => commenting.open(card)}
            />
          )}
          <Button
            variant="tinted"
            icon="print"
            label={printout ? 'Refresh printout' : 'Printout'}
            busy={print.busy}
            onPress={print.run}
          />
        </ButtonPair>
      </View>
      {printout && <PrintedPage {...printout} title={dotted(name, ...termParts)} />}

      <Card gap="lg">
        <View style={{ gap: 2 }}>
          <Text variant="headline">{school?.name ?? 'School'}</Text>
          <Text variant="subhead" tone="secondary">
            {dotted('Report card', ...termParts)}
            {term && ` · ${formatDate(term.startsOn)} – ${formatDate(term.endsOn)}`}
          </Text>
        </View>
        <FactGrid>
          <Fact label="Student" value={fullName(card.student)} />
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
        <Card gap="lg">
          {card.classTeacherComment && <Fact label="Class teacher" value={card.classTeacherComment} />}
          {card.principalComment && <Fact label="Principal" value={card.principalComment} />}
        </Card>
      )}
      <Text variant="footnote" tone="secondary" style={{ textAlign: 'center' }}>
        {card.publishedAt ? `Issued ${formatDate(card.publishedAt)}` : 'Not yet issued'}
      </Text>
      {commenting.show((present, close) => (
        <CommentsSheet
          card={present}
          principal={isPrincipal}
          remarks={remarks}
          // Nobody prints the page that still lacks them.
          onSaved={() => printout && print.run()}
          onClose={close}
        />
      ))}
    </>
  );
}

/**
 * Only null becomes a dash. A mark of 0 is a real result and reads "0.0", and a text such as "70"
 * is turned into a number first and reads "70.0".
 */
const figure = (percent: number | string | null) => (percent === null ? '—' : asNumber(percent).toFixed(1));

/**
 * `isRanked` comes from the card's class rank, not from the subject. On a ranked card a subject
 * without a rank of its own shows a dash, and on an unranked card the words about rank are left
 * out.
 */
function SubjectRow({ subject, isRanked }: { subject: CardSubject; isRanked: boolean }) {
  const palette = usePalette();
  // For a passed subject this is false, which React Native skips in a list of styles, so the usual
  // colours stay. A failed one colours both the mark and the letter.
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

/**
 * Digits of equal width keep the right-aligned marks in line from one row to the next.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  subject: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
  },
  figures: { fontVariant: ['tabular-nums'] },
});
