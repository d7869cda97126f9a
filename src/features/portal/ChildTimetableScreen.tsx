/*
 * Reads the week of one child's class and lists it by day, beginning with today on the school's
 * clock. The screen owns the query and passes its answer through Pending to Week. Week picks the
 * lesson that is on, or else the next one, for the card at the top, and marks the running one in
 * the list as well.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { portal } from '@/client/endpoints/app';
import { isLesson, lessonsIn, placeLessons, spanOf } from '@/features/lessons/lesson';
import { NowCard } from '@/features/lessons/NowCard';
import { useI18n } from '@/i18n/app';
import { useSchoolClock } from '@/shell/useSchoolClock';
import { Pill } from '@/ui/Pill';
import { FadeIn } from '@/ui/Rise';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { dotted } from '@/ui/words';
import { daysFrom, type ChildWeek, type WeekSlot } from './childWeek';
import { Pending } from './Pending';
import { Siblings } from './Siblings';

/**
 * Looked up with dayOfWeek - 1, so Monday as 1 reads days.d1. A day outside 1 to 7 finds nothing
 * and gets Monday's name.
 */
const DAYS = ['days.d1', 'days.d2', 'days.d3', 'days.d4', 'days.d5', 'days.d6', 'days.d7'] as const;

/** The week of a child's class, with the lesson that is on. */
export function ChildTimetableScreen({ studentId }: { studentId: string }) {
  const { t } = useI18n();
  // The student is part of the key, so a switch to a sibling reads an entry of its own and does
  // not draw over this child's week.
  const week = useQuery({
    queryKey: ['portal', 'timetable', studentId],
    queryFn: () => portal.timetable<ChildWeek>(studentId),
  });
  return (
    <Screen title={t('timetable.title')} shows={[week]}>
      <Siblings studentId={studentId} />
      <Pending query={week}>{shown => <Week week={shown} />}</Pending>
    </Screen>
  );
}

function Week({ week: { section, slots } }: { week: ChildWeek }) {
  const { t } = useI18n();
  const clock = useSchoolClock();
  // Only today's slots are placed, so the card does not offer a lesson of another day.
  const today = slots.filter(({ dayOfWeek }) => dayOfWeek === clock.isoDay);
  // With no lesson on, current?.id is undefined below and no row is marked as live.
  const { current, next } = placeLessons(lessonsIn(today), clock, clock.isoDay);
  const shown = current ?? next;
  return (
    <>
      {(section || shown) && (
        <View style={{ gap: space.sm }}>
          {section && (
            <Text variant="subhead" tone="secondary" style={{ paddingHorizontal: space.xs }}>
              {section.name}
            </Text>
          )}
          {shown && (
            <FadeIn>
              <NowCard lesson={shown} live={shown === current} clock={clock} />
            </FadeIn>
          )}
        </View>
      )}
      {slots.length === 0 && <StateView icon="calendar" title={t('timetable.noTimetable')} />}
      {daysFrom(slots, clock.isoDay).map(({ day, slots: ofDay }) => (
        <Section key={day} title={t(DAYS[day - 1] ?? DAYS[0])}>
          {ofDay.map(slot => (
            <SlotRow key={slot.id} slot={slot} live={slot.id === current?.id} />
          ))}
        </Section>
      ))}
    </>
  );
}

/**
 * A slot that is no lesson goes by the label of its period and leaves the teacher out. A lesson
 * without a subject is titled as free.
 */
function SlotRow({ slot, live }: { slot: WeekSlot; live: boolean }) {
  const { t } = useI18n();
  const { period, subject, teacherName, room, note } = slot;
  return (
    <Row
      title={isLesson(slot) ? (subject?.name ?? t('timetable.free')) : period.label}
      detail={dotted(spanOf(period), isLesson(slot) && teacherName, room?.name, note)}
      accessory={live && <Pill tone="accent" label={t('home.now')} />}
    />
  );
}
