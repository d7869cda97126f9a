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
import type { TaughtLesson, TeachingWeek } from './teachingWeek';

interface TeachingTodayProps {
  week: UseQueryResult<TeachingWeek | null>;
  lessons: TaughtLesson[];
  clock: SchoolClockReading;
}

export function TeachingToday({ week, lessons, clock }: TeachingTodayProps) {
  const { t } = useI18n();
  const note = week.isError
    ? errorText(week.error, t)
    : week.data
      ? t('staff.notTeaching')
      : t('staff.noTimetable');
  return (
    <Section plain title={t('staff.teaching')}>
      {week.isPending ? (
        <Skeleton height={96} radius={16} />
      ) : week.data && !week.isError && lessons.length ? (
        <LessonStrip lessons={lessons.map(asItem)} isoDay={clock.isoDay} clock={clock} />
      ) : (
        <Card>
          <Text tone="secondary">{note}</Text>
        </Card>
      )}
    </Section>
  );
}

const asItem = ({ period, cell }: TaughtLesson): LessonItem => ({
  id: period.id,
  startsAt: period.startsAt,
  endsAt: period.endsAt,
  title: cell.subject ?? period.label,
  detail: [cell.className, cell.room].filter(Boolean).join(' · ') || null,
});
