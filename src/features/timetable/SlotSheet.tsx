/*
 * Fills, replaces or empties one period of a class in a draft. The target says which period and
 * day, and its `slotId` decides between placing and changing. The subject and teacher come
 * together from one teaching assignment of the class, the rooms from the campus of the class. Both
 * changes share the query keys they touch, the cell they write and a flat list of lessons in which
 * their outcome can be found; success closes the sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { timetable } from '@/client/endpoints/timetable';
import { refusalFor } from '@/client/fieldProblems';
import { FormError } from '@/client/formError';
import { classLoadsQuery } from '@/features/teaching/classLoadsQuery';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { optionsOf } from '@/ui/lists';
import { goneFrom } from '@/ui/schoolLists';
import { useClasses } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { dotted } from '@/ui/words';
import type { SlotTarget } from './DayList';
import { roomsQuery } from './RoomSheet';
import type { TimetableWeek } from './week';

/** The lessons that a class has in a week. */
const lessonsQuery = (timetableId: string, sectionId: string) => ({
  queryKey: ['timetable', timetableId, 'lessons', sectionId],
  // Flattens the grid of periods and days into a list of lessons, which is the shape that the
  // lookups of a save and a removal work on. Cells without a slot yield an empty array and vanish.
  // Period p1 with slot s9 on day 2 and nothing on day 3 gives the single entry s9, p1, 2.
  queryFn: async () => {
    const { periods } = await timetable.classWeek<TimetableWeek>(timetableId, sectionId);
    return periods.flatMap(({ id: bellPeriodId, cells }) =>
      cells.flatMap(({ slotId: id, dayOfWeek }) => (id ? [{ id, bellPeriodId, dayOfWeek }] : [])),
    );
  },
});

export type SlotSheetProps = {
  target: SlotTarget;
  timetableId: string;
  sectionId: string;
  academicYearId: string;
  onClose: () => void;
};

/** Places, replaces or removes one lesson of a draft. */
export function SlotSheet({ target, timetableId, sectionId, academicYearId, onClose }: SlotSheetProps) {
  const { cell, dayOfWeek, bellPeriodId, periodLabel, dayName } = target;
  // Empty for a free period. A value turns the sheet into one for changing: other wording, the
  // button for removal, and the line about the current lesson.
  const { slotId } = cell;
  // Starts empty even when a lesson is being changed, so the subject has to be chosen anew before
  // the button works. The current one is told in words above the fields.
  const [loadId, setLoadId] = useState('');
  const [roomId, setRoomId] = useState('');

  const loads = useQuery(classLoadsQuery(academicYearId, sectionId));
  const classes = useClasses(academicYearId);
  const section = classes.data?.find(({ id }) => id === sectionId);
  const campusId = section?.branchId;
  // The campus is known only through the class, so the rooms wait for the list of classes. Until
  // then the empty id is just a filler for the key, and the only option is "Not set".
  const rooms = useQuery({ ...roomsQuery(campusId ?? ''), enabled: !!campusId });

  const lessons = lessonsQuery(timetableId, sectionId);
  const touches = [['timetable']];
  // Picks the cell from the sheet's props. Saving and removing are both given it, so that they
  // speak of the same cell.
  const writes = (now: Pick<SlotSheetProps, 'target'>) => now.target.cell;
  const place = useSave({
    list: lessons,
    id: slotId ?? undefined,
    writes,
    // Looks up the chosen assignment at the moment of saving. The button already asks for a
    // choice, but the list may have been read again since and no longer hold it; then the error
    // stops the request. The empty option for the room becomes undefined, so no empty id is sent.
    body: () => {
      const load = loads.data?.items.find(({ id }) => id === loadId);
      if (!load) throw new FormError('Choose the subject.');
      const { subjectId, teacherId } = load;
      return { sectionId, subjectId, teacherId, roomId: roomId || undefined, bellPeriodId, dayOfWeek };
    },
    add: lesson => timetable.placeSlot(timetableId, lesson),
    update: (id, lesson) => timetable.moveSlot(timetableId, id, lesson),
    // A new lesson's id is not known beforehand, so period and day identify it. That is enough, as
    // the list holds one class of one timetable.
    isIt: (lesson, sent) => lesson.bellPeriodId === sent.bellPeriodId && lesson.dayOfWeek === sent.dayOfWeek,
    // Names the place that is written to, as in "2 p1" for day 2 and period p1.
    about: sent => `${sent.dayOfWeek} ${sent.bellPeriodId}`,
    touches,
    done: 'Lesson placed',
    failed: 'Not placed',
    onDone: onClose,
  });
  // Given the slot's id on the press, and offered only where there is one. The lookup uses the
  // same list of lessons as placing does, from which the id should be gone.
  const remove = useChange((id: string) => timetable.removeSlot(timetableId, id), {
    touches,
    writes,
    done: 'Lesson removed',
    failed: 'Not removed',
    lookUp: goneFrom(lessons),
    onDone: onClose,
  });

  // Refusals are sorted by what would have to change: a clash of teacher or students shows at the
  // subject, a taken room at the room. The warning about missing assignments waits for a list that
  // was read and is empty, so it does not flash while loading.
  return (
    <Sheet
      onClose={onClose}
      title={slotId ? 'Change this lesson' : 'Place a lesson'}
      subtitle={dotted(section?.name, `${dayName}, ${periodLabel}.`)}
      footer={
        <ButtonPair>
          {slotId && (
            <Button
              variant="destructive"
              label="Remove it"
              busy={remove.busy}
              onPress={() => remove.run(slotId)}
            />
          )}
          <Button
            label={slotId ? 'Replace it' : 'Place it'}
            disabled={!loadId}
            busy={place.busy}
            onPress={place.run}
          />
        </ButtonPair>
      }
    >
      {slotId && (
        <Text variant="footnote" tone="secondary">
          {`Currently ${cell.subject ?? 'a lesson'}${cell.teacher ? ` with ${cell.teacher}` : ''}${cell.room ? ` in ${cell.room}` : ''}.`}
        </Text>
      )}
      {loads.data?.items.length === 0 && (
        <Banner
          tone="caution"
          title="Nobody is assigned to teach this class anything"
          detail="Assign a teacher under Teaching assignments first."
        />
      )}
      <SelectField
        label="Subject and teacher"
        required
        placeholder="Choose"
        hint="From the teaching assignments for this class, so the lesson always has somebody to teach it."
        options={(loads.data?.items ?? []).map(({ id, subjectName, teacherName }) => ({
          value: id,
          label: subjectName ?? '—',
          detail: teacherName ?? 'nobody',
        }))}
        problem={refusalFor(place.failure, 'TEACHER_DOUBLE_BOOKED', 'STUDENT_SCHEDULE_CONFLICT')}
        value={loadId}
        onChange={setLoadId}
      />
      <SelectField
        label="Room"
        options={[{ value: '', label: 'Not set' }, ...optionsOf(rooms.data?.items)]}
        problem={refusalFor(place.failure, 'ROOM_DOUBLE_BOOKED')}
        value={roomId}
        onChange={setRoomId}
      />
      <Text variant="footnote" tone="secondary">
        A placement that would put a teacher, a class or a room in two places at once is refused.
      </Text>
    </Sheet>
  );
}
