/*
 * Sums up one assessment in a row: its kind, how many pupils are marked, the top score, a date and
 * its status.
 */
import { kindOfWork, WORK_STATUS } from '@/features/gradebook/labels';
import type { Assessment, MarkRow } from '@/features/gradebook/markGrid';
import { useI18n } from '@/i18n/app';
import { shortDate } from '@/ui/dates';
import { Pill } from '@/ui/Pill';
import { Row } from '@/ui/Row';
import { dotted, humanise, inOnePiece } from '@/ui/words';

type AssessmentRowProps = { assessment: Assessment; rows: MarkRow[]; onPress: () => void };

/** A piece of work, and how many pupils are marked in it. */
export function AssessmentRow({ assessment, rows, onPress }: AssessmentRowProps) {
  const { t, locale } = useI18n();
  const { id, title, type, status, maxScore, conductedOn, dueOn, canEdit, teacherName } = assessment;
  // Each row's scores are keyed by assessment id, and held is the one for this work. A score of 0
  // counts as marked, as do absent and exempt pupils. With one pupil on 0, one absent and one
  // without an entry, the row says 2 of 3.
  const marked = rows.filter(({ scores: { [id]: held } }) => {
    return held && (held.score !== null || held.isAbsent || held.isExempt);
  });
  // The day the work was held goes before the day it is due; with neither, no date is shown.
  const date = conductedOn ?? dueOn;
  // A status missing from WORK_STATUS is shown in readable words, without a tone.
  const known = WORK_STATUS[status];
  return (
    <Row
      title={title}
      detail={dotted(
        kindOfWork(type),
        t('marks.marked', { count: marked.length, total: rows.length }),
        t('marks.outOf', { max: maxScore }),
        date && inOnePiece(shortDate(date, locale)),
        !canEdit && t('marks.notYours', { name: teacherName ?? '—' }),
      )}
      note={<Pill label={known ? t(known.label) : humanise(status)} tone={known?.tone} />}
      onPress={onPress}
    />
  );
}
