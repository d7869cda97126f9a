/*
 * Shows the annual card of one child for one school year: headline figures, the promotion outcome,
 * the overall remark, the table of marks, figures term by term and written comments. YearCard
 * reads the card first; its second query, for the pictures of the pages, waits until that card is
 * there and is handed as a whole to CardSheet. YearTable, YearFigures and YearComments only draw
 * the card they are given, so they run after YearCard has ruled out a missing one.
 */
import { useQuery } from '@tanstack/react-query';
import { portal } from '@/client/endpoints/portal';
import { isUnanswered } from '@/client/unanswered';
import type { ReportCardPictures } from '@/features/results/cardPages';
import { useI18n, type Translate } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Stat, StatRow } from '@/ui/Stat';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { CardSheet } from './CardSheet';
import { Pending } from '../Pending';
import { KEPT, type AnnualCard } from './reportCard';
import { gpaOf, percentOf } from './results';
import { useEnumLabel } from '../useEnumLabel';
import { YearTable } from './YearTable';

interface YearCardProps {
  studentId: string;
  yearId: string;
  label: string;
}

/** All terms of a year together, as on its annual card. */
export function YearCard({ studentId, yearId, label }: YearCardProps) {
  const { t } = useI18n();
  const sheet = useSheet();
  // With retry off, a refusal shows at once instead of after the repeated attempts that the
  // library makes by default. The answer may be null, which the query keeps as data, unlike
  // undefined.
  const reading = useQuery({
    queryKey: ['portal', 'year-card', studentId, yearId],
    queryFn: () => portal.yearCard<AnnualCard | null>(studentId, yearId),
    retry: false,
  });
  const { data: card, error } = reading;
  // Idle while the card is undefined or null, so a year without a card asks for no pictures. It
  // starts as soon as the card arrives, before the sheet is opened. KEPT holds the result for
  // 900,000 ms, or 15 minutes, so coming back within that time reuses it.
  const pictures = useQuery({
    queryKey: ['portal', 'year-image', studentId, yearId],
    queryFn: () => portal.yearCardImage<ReportCardPictures>(studentId, yearId),
    enabled: !!card,
    ...KEPT,
  });
  // True for undefined (still loading, or the first reading failed) and for null. If a later
  // reading fails, the earlier data stays, so the card remains on screen despite the error.
  if (!card) {
    // The school refuses a card that is not ready; without a line nobody knows whether it is.
    const isNotReady = card === null || (error && !isUnanswered(error));
    return isNotReady ? (
      <StateView icon="calendar" title={t('reportCard.yearNotReady')} />
    ) : (
      <Pending query={reading} />
    );
  }

  const { year, remark } = card;
  return (
    <>
      <Text variant="eyebrow" tone="secondary">
        {`${t('reportCard.yearTitle')} · ${label}`}
      </Text>
      <StatRow>
        <Stat
          icon="chart"
          tone="positive"
          label={t('reportCard.yearAverage')}
          value={percentOf(year.averagePercent, 1)}
          detail={`${t('reportCard.yearGpa')} ${gpaOf(year.gpa)}`}
        />
        <Stat
          icon="people"
          label={t('family.position')}
          value={
            year.rank === null ? '—' : t('family.positionOf', { rank: year.rank, size: year.classSize ?? 0 })
          }
          detail={promotionOf(card, t)}
        />
      </StatRow>
      {remark && (
        <Text variant="subhead" tone="secondary">
          {`${t('reportCard.overall')}: ${remark}`}
        </Text>
      )}
      <Button variant="tinted" icon="eye" label={t('reportCard.viewYear')} onPress={() => sheet.open()} />
      <YearTable card={card} />
      <YearFigures card={card} />
      <YearComments card={card} />
      {sheet.show((_, close) => (
        <CardSheet
          studentId={studentId}
          pictures={pictures}
          title={t('reportCard.yearTitle')}
          subtitle={label}
          onClose={close}
        />
      ))}
    </>
  );
}

/**
 * An unknown outcome and a null promotion both match no case and return undefined, which leaves
 * the Stat without a detail. "PROMOTED" names the next grade only if there is one.
 */
function promotionOf({ promotion }: AnnualCard, t: Translate) {
  switch (promotion?.outcome) {
    case 'PROMOTED':
      return promotion.nextGrade
        ? t('reportCard.promotedTo', { grade: promotion.nextGrade })
        : t('reportCard.promoted');
    case 'RETAINED':
      return t('reportCard.retained');
    case 'GRADUATED':
      return t('reportCard.graduated');
  }
}

/**
 * A rank of 3 in a class of 40 gives "3/40", the same rank without a class size gives "3", and no
 * rank gives a dash whatever the size.
 */
const placeIn = (rank: number | null, size: number | null) =>
  rank === null ? '—' : size === null ? String(rank) : `${rank}/${size}`;

/** Each figure of the year, with how it came about term by term. */
function YearFigures({ card: { year, terms } }: { card: AnnualCard }) {
  const { t } = useI18n();
  const nameOf = useEnumLabel();
  // Joins one entry for each term, in the order of the card, such as "Term 1: 71.5% · Term 2:
  // 80.0%". The callback only turns a term into its text.
  const inEach = (write: (term: AnnualCard['terms'][number]) => string) =>
    terms.map(term => `${term.name}: ${write(term)}`).join(' · ');
  // The position row depends on the rank of the year alone: without it, the ranks of the terms are
  // not shown either. The year carries no conduct rating, hence the fixed dash there.
  return (
    <Section title={t('reportCard.figures')}>
      <Row
        title={t('family.average')}
        detail={inEach(({ averagePercent }) => percentOf(averagePercent, 1))}
        value={percentOf(year.averagePercent, 1)}
      />
      <Row title={t('family.gpa')} detail={inEach(({ gpa }) => gpaOf(gpa))} value={gpaOf(year.gpa)} />
      {year.rank !== null && (
        <Row
          title={t('family.position')}
          detail={inEach(({ classRank, classSize }) => placeIn(classRank, classSize))}
          value={placeIn(year.rank, year.classSize)}
        />
      )}
      <Row
        title={t('reportCard.attendance')}
        detail={inEach(({ attendancePercent }) => percentOf(attendancePercent, 1))}
        value={percentOf(year.attendancePercent, 1)}
      />
      <Row title={t('reportCard.conduct')} detail={inEach(({ conduct }) => nameOf(conduct))} value="—" />
    </Section>
  );
}

/**
 * Puts the class teacher before the principal within each term. The filter drops null and empty
 * comments, which is what makes the non-null assertion on the title hold. The author line is also
 * the React key, so term names must differ within a year.
 */
function YearComments({ card: { terms } }: { card: AnnualCard }) {
  const { t } = useI18n();
  const comments = terms.flatMap(({ name, classTeacherComment, principalComment }) =>
    [
      { comment: classTeacherComment, author: `${name} · ${t('reportCard.classTeacher')}` },
      { comment: principalComment, author: `${name} · ${t('reportCard.principal')}` },
    ].filter(({ comment }) => comment),
  );
  // Without this return, a year with no comments would show a heading with nothing under it.
  if (!comments.length) return null;
  return (
    <Section title={t('reportCard.comments')}>
      {comments.map(({ comment, author }) => (
        <Row key={author} sentences title={comment!} detail={author} />
      ))}
    </Section>
  );
}
