/*
 * Shows today's lessons of a teacher as a strip, or a note that says why there are none. StaffHome
 * passes in both the query for the week and the lessons already picked from it: the query tells
 * loading, failure and success apart, and the lessons fill the strip.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { errorText } from '@/client/errorText';
import type { SchoolClockReading } from '@/domain';
import type { LessonItem } from '@/features/lessons/lesson';
import { LessonStrip } from '@/features/lessons/LessonStrip';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { Skeleton } from '@/ui/Skeleton';
import { Text } from '@/ui/Text';
import { dotted } from '@/ui/words';
import type { TaughtLesson, TeachingWeek } from './teachingWeek';

interface TeachingTodayProps {
  /**
   * Null data is a successful read that found no timetable, which differs from undefined, where
   * nothing has been read.
   */
  week: UseQueryResult<TeachingWeek | null>;
  lessons: TaughtLesson[];
  clock: SchoolClockReading;
}

/**
 * An error note can stand above lessons read earlier. The notes about having no lessons or no
 * timetable wait for success, so a failed read is never presented as a free day.
 */
export function TeachingToday({ week, lessons, clock }: TeachingTodayProps) {
  const { t } = useI18n();
  const { isoDay } = clock;
  return (
    <Section plain title={t('staff.teaching')}>
      {week.isPending && <Skeleton height={96} radius={16} />}
      {/* The day's lessons stay in view while the school cannot be reached. */}
      {week.isError && <Note>{errorText(week.error, t)}</Note>}
      {lessons.length > 0 ? (
        // Another day begins at its first lesson.
        <LessonStrip key={isoDay} lessons={lessons.map(asItem)} isoDay={isoDay} clock={clock} />
      ) : (
        week.isSuccess && <Note>{t(week.data ? 'staff.notTeaching' : 'staff.noTimetable')}</Note>
      )}
    </Section>
  );
}

function Note({ children }: { children: string }) {
  return (
    <Card>
      <Text tone="secondary">{children}</Text>
    </Card>
  );
}

/**
 * A lesson without a subject takes the label of its period as title. The period's id is enough to
 * identify it, since lessonsOn gives at most one lesson per period.
 */
const asItem = ({ period, cell }: TaughtLesson): LessonItem => ({
  id: period.id,
  startsAt: period.startsAt,
  endsAt: period.endsAt,
  title: cell.subject ?? period.label,
  detail: dotted(cell.className, cell.room) || null,
});
