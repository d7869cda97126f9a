/*
 * Lists the bell schedules and rooms of a campus and the teacher constraints of a year, and lets a
 * manager add, change or remove them. Two choices drive it: the campus feeds the first two
 * queries, the year feeds the third, and each query waits until its id is known. Presses only open
 * sheets or start a removal; the sheets are drawn after the screen with what they were opened for.
 * Changes name the query keys they touch, which links them to the lists shown here.
 */
import { useQuery } from '@tanstack/react-query';
import { branches } from '@/client/endpoints/branches';
import { timetable } from '@/client/endpoints/timetable';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { optionsOf } from '@/ui/lists';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { goneFrom, oneOf } from '@/ui/schoolLists';
import { useChosenYear } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useChosen } from '@/ui/useChosen';
import { useSheet } from '@/ui/useSheet';
import { useStaff } from '@/ui/useStaff';
import { dotted } from '@/ui/words';
import { YearChips } from '@/ui/YearChips';
import { bellsQuery, type BellSchedule } from './bellSchedule';
import { BellScheduleSheet } from './BellScheduleSheet';
import { ConstraintSheet, constraintsQuery } from './ConstraintSheet';
import { kindName, RoomSheet, roomsQuery, type TimetableRoom } from './RoomSheet';
import { dayLabel } from './week';

/**
 * Shown by both campus sections, in place of their usual hint, while there is no campus to ask
 * for.
 */
const CAMPUS_FIRST = 'Add a campus first, under Campuses.';

/**
 * No days give an empty string. A room without fixed days is open on all of them, so its row tests
 * the length first and leaves out "Open".
 */
const daysOf = (days: readonly number[]) => days.map(dayLabel).join(', ');

/** What a timetable is made against: the bells, the rooms, and when teachers cannot come. */
export function SetupScreen() {
  // Without this right the lists stay readable, but the add buttons, the tap on a room and the
  // long presses are undefined.
  const isManager = useCan()('timetable:manage');
  const campuses = useQuery({ queryKey: ['branches'], queryFn: () => branches.list() });
  // An empty list stands in until the campuses are read, so nothing is chosen at first. The chips
  // appear from two campuses on, since one leaves nothing to choose.
  const campusList = campuses.data?.items ?? [];
  const [campus, chooseCampus] = useChosen(campusList);
  // Empty means no campus. It keeps both queries below from running, hides their add buttons, and
  // makes their sections follow the campus query, so that its loading or failure is what one sees.
  const branchId = campus?.id ?? '';
  const { years, yearId, setYearId } = useChosenYear();
  // `enabled` has to stand beside the spread query, or a request would go out with an empty campus
  // id.
  const bells = useQuery({ ...bellsQuery(branchId), enabled: !!branchId });
  const rooms = useQuery({ ...roomsQuery(branchId), enabled: !!branchId });
  // Belongs to a year and not to a campus, so choosing another campus leaves it as it is.
  const constraints = useQuery({ ...constraintsQuery(yearId), enabled: !!yearId });
  const staff = useStaff();
  // Undefined while the staff list is unread or when the teacher is not in it; the row then says
  // "Somebody". The same list fills the teacher choice in the constraint sheet.
  const teacherName = (teacherId: string) => staff.data?.find(({ value }) => value === teacherId)?.label;

  const newBells = useSheet();
  // Undefined is a real value here: it opens the sheet for a new room, while a room opens it for
  // changing that one.
  const room = useSheet<TimetableRoom | undefined>(oneOf(rooms));
  // Carries the year in which it was opened, and the sheet uses that one instead of reading
  // `yearId` again.
  const newConstraint = useSheet<string>();
  // Holds the whole schedule, because the sheet needs its name for the title and its id for the
  // request.
  const removal = useSheet<BellSchedule>();
  // Started straight from the long press, without a sheet, so there is no `onDone` to close
  // anything. `touches` is limited to the constraints, and `lookUp` points to the year's list,
  // from which the removed one should be gone.
  const removeConstraint = useChange((id: string) => timetable.removeConstraint(id), {
    touches: [['timetable', 'constraints']],
    done: 'Removed',
    failed: 'Could not remove it',
    lookUp: goneFrom(constraintsQuery(yearId)),
    waits: true,
  });

  // Each `Reading` may follow one of two queries of different types, hence `unknown`: first the
  // campuses or years, then the section's own list. The inner functions therefore ignore what they
  // could be handed and read their own query's data, with `?.` since it may be absent. An empty
  // list and a missing campus or year share a row and differ only in its detail. A constraint
  // without a day reads "Any day".
  return (
    <>
      <Screen title="The school day" shows={[bells, rooms, constraints]}>
        <Text variant="footnote" tone="secondary">
          When the periods run, what rooms there are, and when a teacher cannot be scheduled. A timetable is
          generated against all three.
        </Text>
        {campusList.length > 1 && (
          <ChipPick options={optionsOf(campusList)} value={branchId} onChange={chooseCampus} />
        )}

        <Section
          title="Bell schedules"
          action={isManager && branchId ? { label: 'Add', onPress: () => newBells.open() } : undefined}
          footer="When each period starts and ends. A school with a shorter Friday keeps two."
        >
          <Reading<unknown>
            of={branchId ? bells : campuses}
            loading={<Row title="Loading…" />}
            failed="No bell schedule"
          >
            {() =>
              bells.data?.items.length ? (
                bells.data.items.map(schedule => (
                  <Row
                    key={schedule.id}
                    icon="clock"
                    title={schedule.name}
                    detail={`${daysOf(schedule.teachingDays)} · ${schedule.periods?.length ?? 0} periods`}
                    accessory={schedule.isDefault && <Pill label="Default" tone="positive" />}
                    onLongPress={isManager ? () => removal.open(schedule) : undefined}
                  />
                ))
              ) : (
                <Row
                  icon="timetable"
                  title="No bell schedule"
                  detail={
                    branchId ? 'Without one there are no periods to timetable lessons into.' : CAMPUS_FIRST
                  }
                />
              )
            }
          </Reading>
        </Section>

        <Section
          title="Rooms"
          action={isManager && branchId ? { label: 'Add', onPress: () => room.open(undefined) } : undefined}
          footer={isManager ? 'Where lessons happen. Tap one to change it.' : 'Where lessons happen.'}
        >
          <Reading<unknown>
            of={branchId ? rooms : campuses}
            loading={<Row title="Loading…" />}
            failed="No rooms"
          >
            {() =>
              rooms.data?.items.length ? (
                rooms.data.items.map(each => (
                  <Row
                    key={each.id}
                    icon="door"
                    title={each.name}
                    detail={dotted(
                      each.code,
                      kindName(each.kind),
                      `${each.capacity} seats`,
                      each.availableDays.length > 0 && `Open ${daysOf(each.availableDays)}`,
                    )}
                    onPress={isManager ? () => room.open(each) : undefined}
                  />
                ))
              ) : (
                <Row
                  icon="door"
                  title="No rooms"
                  detail={
                    branchId
                      ? 'A timetable can be generated without them, but nothing will say where to go.'
                      : CAMPUS_FIRST
                  }
                />
              )
            }
          </Reading>
        </Section>

        <YearChips years={years.data?.items} selected={yearId} onChange={setYearId} />
        <Section
          title="When a teacher cannot be scheduled"
          action={
            isManager && yearId ? { label: 'Add', onPress: () => newConstraint.open(yearId) } : undefined
          }
          footer={
            isManager
              ? 'Press and hold one to remove it.'
              : 'A hard rule the generator will not break, or a preference it breaks only if it must.'
          }
        >
          <Reading<unknown>
            of={yearId ? constraints : years}
            loading={<Row title="Loading…" />}
            failed="Nothing recorded"
          >
            {() =>
              constraints.data?.items.length ? (
                constraints.data.items.map(({ id, teacherId, dayOfWeek, kind, reason }) => (
                  <Row
                    key={id}
                    icon="person"
                    title={teacherName(teacherId) ?? 'Somebody'}
                    detail={dotted(dayOfWeek ? dayLabel(dayOfWeek) : 'Any day', reason)}
                    note={
                      kind === 'UNAVAILABLE' ? (
                        <Pill label="Cannot" tone="critical" />
                      ) : (
                        <Pill label="Prefers not" tone="caution" />
                      )
                    }
                    onLongPress={isManager ? () => removeConstraint.run(id) : undefined}
                  />
                ))
              ) : (
                <Row
                  icon="calendar"
                  title="Nothing recorded"
                  detail={
                    yearId
                      ? 'A part-time teacher who is only in on Tuesdays and Thursdays is what this is for.'
                      : 'Open an academic year first, under Academic years.'
                  }
                />
              )
            }
          </Reading>
        </Section>
      </Screen>

      {newBells.show((_, close) => (
        <BellScheduleSheet branchId={branchId} onClose={close} />
      ))}
      {room.show((editing, close) => (
        <RoomSheet branchId={branchId} editing={editing} onClose={close} />
      ))}
      {newConstraint.show((academicYearId, close) => (
        <ConstraintSheet academicYearId={academicYearId} teachers={staff.data ?? []} onClose={close} />
      ))}
      {removal.show((schedule, close) => (
        <RemoveBells branchId={branchId} schedule={schedule} onClose={close} />
      ))}
    </>
  );
}

type RemoveBellsProps = { branchId: string; schedule: BellSchedule; onClose: () => void };

/**
 * Asks before a bell schedule goes, as timetables depend on it. A component of its own, because
 * its hook needs the `close` that exists only inside the `show` callback, and a hook may not be
 * called there.
 */
function RemoveBells({ branchId, schedule, onClose }: RemoveBellsProps) {
  // Touches everything under `timetable`, not just the bells: timetables built on the schedule
  // change with it. The sheet closes through `onDone`, so it is not closed by the press itself.
  const remove = useChange((id: string) => timetable.removeBellSchedule(id), {
    touches: [['timetable']],
    done: 'Bell schedule removed',
    failed: 'Could not remove it',
    lookUp: goneFrom(bellsQuery(branchId)),
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={`Remove ${schedule.name}`}
      subtitle="Timetables built on it lose their periods."
      footer={
        <Button
          variant="destructive"
          label="Remove"
          busy={remove.busy}
          onPress={() => remove.run(schedule.id)}
        />
      }
    />
  );
}
