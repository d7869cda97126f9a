/*
 * Lays out one term: its standing, its report card, the subjects and the written comments. The
 * number of unopened marks governs the whole: while it is above zero, only the subject rows and a
 * hint are shown. Pressing a row passes its subject to the shared reveal object while the mark is
 * hidden, and opens the marks behind it afterwards. As reveal changes, the count drops, and at
 * zero the summaries appear.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { portal } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { MarkReveal } from './MarkReveal';
import type { ChildReportCard, TermCard } from './reportCard';
import { ReportCardPanel } from './ReportCardPanel';
import { gpaOf, percentOf, type SubjectResult, type TermResult } from './results';
import { SubjectMarksSheet } from './SubjectMarksSheet';
import { TermSummary } from './TermSummary';
import { useEnumLabel } from '../useEnumLabel';
import type { Reveal } from './useReveal';

interface TermViewProps {
  result: TermResult;
  studentId: string;
  isStudent: boolean;
  childName: string | null;
  /** Its report card has been given out. */
  hasCard: boolean;
  reveal: Reveal;
}

/** The results of one term. What sums them up waits until every new mark has been opened. */
export function TermView({ result, studentId, isStudent, childName, hasCard, reveal }: TermViewProps) {
  const { t } = useI18n();
  const marks = useSheet<SubjectResult>();
  const { term, subjects, isComplete } = result;
  const termId = term?.id;
  // The term's id takes the place that 'latest' has in the key on the results screen, so the two
  // reads are cached apart. Hidden marks do not hold this one back, which lets the card be ready
  // when the last mark opens.
  const reading = useQuery({
    queryKey: ['portal', 'report-card', studentId, termId],
    queryFn: () => portal.reportCard<ChildReportCard>(studentId, termId),
    enabled: hasCard && !!termId,
  });
  const hidden = reveal.countHidden(subjects);
  // Everything drawn from the report card hangs on this one value. With two marks still hidden it
  // is null, and the figures, the panel, the comments and the summary all stay away, even if the
  // card has been read.
  const card = hasCard && !hidden ? reading.data?.card : null;
  // Empty for results without a term. The panel, which builds a name from it, is drawn only when
  // there is a termId.
  const heading = term ? `${term.name} · ${term.year}` : '';
  const termName = term?.name ?? '';

  // The hint appears only if the term has a new mark. It gives the number still to open, and once
  // that is zero it changes to a closing line, which names the child only for a parent and only if
  // the name is known.
  return (
    <>
      <View style={{ gap: space.sm }}>
        <Text variant="eyebrow" tone="secondary">
          {heading}
        </Text>
        {subjects.some(({ isNew }) => isNew) && (
          <Text variant="subhead" tone="secondary">
            {hidden
              ? t(hidden === 1 ? 'reveal.hintOne' : 'reveal.hintMany', { count: hidden })
              : isStudent || !childName
                ? t('reveal.afterStudent', { term: termName })
                : t('reveal.afterParent', { name: childName, term: termName })}
          </Text>
        )}
      </View>
      {(card || (!hidden && isComplete)) && (
        <View style={{ gap: space.md }}>
          {!hidden && isComplete && <Standing result={result} />}
          {card && <CardFigures card={card} />}
        </View>
      )}
      {card && termId && (
        <ReportCardPanel studentId={studentId} termId={termId} heading={heading} card={card} />
      )}
      <Section
        title={t('reportCard.subjects')}
        footer={
          isComplete
            ? undefined
            : t('family.incomplete', {
                published: result.subjectsPublished,
                expected: result.subjectsExpected,
              })
        }
      >
        {subjects.map(subject => (
          <SubjectRow key={subject.id} subject={subject} reveal={reveal} onOpen={() => marks.open(subject)} />
        ))}
      </Section>
      {card && <Comments card={card} />}
      {card && termId && <TermSummary studentId={studentId} termId={termId} />}
      {marks.show((subject, close) => (
        <SubjectMarksSheet
          studentId={studentId}
          // As it was read last: a question whose answer was lost may have reached the teacher.
          subject={subjects.find(({ id }) => id === subject.id) ?? subject}
          components={result.breakdown[subject.subject.id] ?? []}
          isStudent={isStudent}
          onClose={close}
        />
      ))}
    </>
  );
}

function Standing({ result }: { result: TermResult }) {
  const { t } = useI18n();
  // One failed subject turns the average to caution, however high it is. The position needs both
  // rank and size: a rank of 3 without a class size is shown as a dash.
  const { averagePercent, gpa, subjectsFailed, classRank, classSize } = result;
  return (
    <StatRow>
      <Stat
        icon="chart"
        label={t('family.average')}
        value={percentOf(averagePercent)}
        detail={`${t('family.gpa')} ${gpaOf(gpa)}`}
        tone={subjectsFailed > 0 ? 'caution' : 'positive'}
      />
      <Stat
        icon="people"
        label={t('family.position')}
        value={classRank && classSize ? t('family.positionOf', { rank: classRank, size: classSize }) : '—'}
      />
    </StatRow>
  );
}

/**
 * The argument wraps the card that holds the figures, hence the double unpacking. Conduct is a
 * code and is turned into words by nameOf.
 */
function CardFigures({ card: { card } }: { card: TermCard }) {
  const { t } = useI18n();
  const nameOf = useEnumLabel();
  return (
    <StatRow>
      <Stat
        icon="check"
        hue="teal"
        label={t('reportCard.attendance')}
        value={percentOf(card.attendancePercent)}
      />
      <Stat icon="star" hue="amber" label={t('reportCard.conduct')} value={nameOf(card.conduct)} />
    </StatRow>
  );
}

interface SubjectRowProps {
  subject: SubjectResult;
  reveal: Reveal;
  /** To see the marks behind the result. */
  onOpen: () => void;
}

function SubjectRow({ subject, reveal, onOpen }: SubjectRowProps) {
  const { t } = useI18n();
  const { finalPercent, letter, isPassing, teacherComment } = subject;
  // Without a state the mark is an ordinary one, with its percent and letter in the row. With one,
  // MarkReveal draws both, also after opening, so value is left undefined or the percent would
  // stand there twice.
  const state = reveal.stateOf(subject);
  // Asked separately from the state, because an opened mark can still have one: this decides what
  // a press does and whether the comment may show.
  const isHidden = reveal.isHidden(subject);
  // The teacher's words could give the mark away, so they wait until it is open. Entries that do
  // not apply are falsy, and if no text is left the row gets undefined instead of an empty detail.
  const detail = [
    state && t('reveal.newTag'),
    !isHidden && teacherComment && t('family.teacherSays', { comment: teacherComment }),
  ];
  return (
    <Row
      title={subject.subject.name}
      detail={dotted(...detail) || undefined}
      value={state ? undefined : percentOf(finalPercent)}
      accessory={
        state ? (
          <MarkReveal
            state={state}
            percent={finalPercent}
            letter={letter}
            isPassing={isPassing}
            onCounted={() => reveal.finish(subject)}
          />
        ) : (
          <Pill label={letter} tone={isPassing ? 'positive' : 'critical'} />
        )
      }
      onPress={isHidden ? () => reveal.press(subject) : onOpen}
    />
  );
}

function Comments({ card: { remark, card } }: { card: TermCard }) {
  const { t } = useI18n();
  // Pairs of a text and the label of who wrote it. The filter removes null and empty texts, which
  // the assertions below depend on. The labels are also the row keys and must differ from each
  // other.
  const comments = [
    [remark, t('reportCard.comments')],
    [card.classTeacherComment, t('reportCard.classTeacher')],
    [card.principalComment, t('reportCard.principal')],
  ].filter(([comment]) => comment);
  // Without this a section with a title and no rows would be left on the screen.
  if (!comments.length) return null;
  return (
    <Section title={t('reportCard.comments')}>
      {comments.map(([comment, author]) => (
        <Row key={author} sentences title={comment!} detail={author!} />
      ))}
    </Section>
  );
}
