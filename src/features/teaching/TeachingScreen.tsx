/*
 * Shows the teaching assignments of one academic year, either as a list that can be narrowed to a
 * teacher or as a workload per teacher. The chosen year drives both queries, and neither runs
 * until there is one; until then the state of the years themselves is shown in their place. People
 * who hold timetable:manage also get a button that opens AssignSheet, and a long press on a row
 * that opens a sheet asking for a reason. That reason goes with the id of the row to the removal,
 * which names the query keys it touches.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { timetable, type TeachingLoad } from '@/client/endpoints/timetable';
import { useCan } from '@/shell/access';
import { Fab } from '@/ui/Fab';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { noYear, useChosenYear } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { SelectField } from '@/ui/SelectField';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { useStaff } from '@/ui/useStaff';
import { YearChips } from '@/ui/YearChips';
import { dotted } from '@/ui/words';
import { AssignSheet } from './AssignSheet';

/**
 * One row of the workload answer. It has no id of its own, so lists must be keyed by teacherId.
 * Whether somebody is overloaded arrives with the answer and is not worked out from the periods
 * here.
 */
interface TeacherWorkload {
  teacherId: string;
  name: string;
  periods: number;
  classes: number;
  overloaded: boolean;
}

type Shown = 'assignments' | 'workload';
const SHOWN: { value: Shown; label: string }[] = [
  { value: 'assignments', label: 'Assignments' },
  { value: 'workload', label: 'Workload' },
];
/**
 * Both queries of this screen have keys that begin with 'teaching-loads', and so has
 * classLoadsQuery, which AssignSheet uses. A key that starts otherwise would not be covered by the
 * first entry.
 */
const touches = [['teaching-loads'], ['timetable']];

/** Who teaches which subject to which class, and how much that is for each teacher. */
export function TeachingScreen() {
  // Decides what is offered: the add button, the long press, and the wording of the footer and of
  // the empty list.
  const isManager = useCan()('timetable:manage');
  const { years, yearId, setYearId } = useChosenYear();
  // The empty string stands for every teacher, and is the value of the first option in the filter.
  const [teacherId, setTeacherId] = useState('');
  const [shown, setShown] = useState<Shown>('assignments');
  const staff = useStaff();
  // Kept apart from useQuery because the removal needs the same key and function for its lookUp.
  // Both then speak of the list as it is filtered at the moment.
  const listed = {
    queryKey: ['teaching-loads', yearId, teacherId],
    // The filter's empty string becomes undefined, so that no teacher is asked for instead of a
    // teacher with an empty id.
    queryFn: () => timetable.teachingLoads({ academicYearId: yearId, teacherId: teacherId || undefined }),
  };
  // Without a year the key would hold an empty value and the request would name no year, so the
  // query waits.
  const loads = useQuery({ ...listed, enabled: !!yearId });
  // The word 'workload' stands where the other key has the year, which keeps the two answers apart
  // in the cache although they share a first part. The teacher filter is not in this key, since
  // the workload covers the whole year and does not change with it.
  const workload = useQuery({
    queryKey: ['teaching-loads', 'workload', yearId],
    // The type argument states the shape expected of the answer; nothing here checks it at run
    // time.
    queryFn: () => timetable.workload<{ items: TeacherWorkload[] }>({ academicYearId: yearId }),
    enabled: !!yearId,
  });
  /** Without a year there is nothing to read: how that stands, the years say. */
  const ofYear = <Item,>(reading: ReadingState<{ items: Item[] }>) =>
    yearId ? reading : { ...years, data: years.data && { items: [] } };
  const assigning = useSheet();
  // Carries the load that was pressed, so the sheet can name teacher, subject and class and send
  // the right id.
  const removal = useSheet<TeachingLoad>();
  const remove = useChange(
    ({ id, reason }: { id: string; reason: string }) => timetable.removeTeaching(id, reason),
    {
      touches,
      done: 'Assignment removed',
      // Identifies a removal by its assignment and not by the reason given, so the same row with
      // another reason is still the same removal.
      about: ({ id }) => id,
      lookUp: goneFrom(listed),
    },
  );

  // The screen is handed both queries although one of them is on display at a time, and the years
  // when there is no year to query. The add button needs a year as well as the permission, because
  // AssignSheet takes the year's id and cannot choose one itself. Names that a load lacks are
  // replaced in the row and in the removal sheet alike, so a load whose teacher is gone can still
  // be read and removed.
  return (
    <>
      <Screen title="Teaching assignments" shows={yearId ? [loads, workload] : [years]}>
        <Text variant="footnote" tone="secondary">
          Who teaches which subject to which class. This decides whose students a teacher sees, whose marks
          they can enter, and whose timetable they get.
        </Text>
        <YearChips years={years.data?.items} selected={yearId} onChange={setYearId} />
        <Segmented options={SHOWN} value={shown} onChange={setShown} />
        {shown === 'workload' ? (
          <Reading
            of={ofYear(workload)}
            empty={{ icon: 'teacher', title: 'Nobody is assigned to anything yet' }}
          >
            {({ items }) => <Workload items={items} />}
          </Reading>
        ) : (
          <>
            <SelectField
              label="Teacher"
              options={[{ value: '', label: 'Every teacher' }, ...(staff.data ?? [])]}
              value={teacherId}
              onChange={setTeacherId}
            />
            <Reading
              of={ofYear(loads)}
              empty={
                isManager && !yearId
                  ? noYear('Teachers are assigned per academic year.')
                  : {
                      icon: 'teacher',
                      title: 'Nobody is assigned to anything yet',
                      detail: isManager
                        ? 'Assign a teacher to a class and a subject. Until you do, a teacher signing in sees no students.'
                        : 'A teacher is assigned to a class and a subject before either appears on their screens.',
                    }
              }
            >
              {({ items }) => (
                <Section
                  title={`${items.length} ${items.length === 1 ? 'assignment' : 'assignments'}`}
                  footer={isManager ? 'Press and hold one to remove it.' : undefined}
                >
                  <LongList items={items}>
                    {load => (
                      <Row
                        icon="teacher"
                        title={dotted(load.subjectName ?? '—', load.subjectCode)}
                        detail={`${load.sectionName ?? '—'} · ${load.teacherName ?? 'account removed'}`}
                        value={`${load.periodsPerWeek}/wk`}
                        onLongPress={isManager ? () => removal.open(load) : undefined}
                      />
                    )}
                  </LongList>
                </Section>
              )}
            </Reading>
          </>
        )}
      </Screen>
      {isManager && !!yearId && <Fab label="Assign a teacher" onPress={() => assigning.open()} />}

      {assigning.show((_, close) => (
        <AssignSheet academicYearId={yearId} teachers={staff.data ?? []} onClose={close} />
      ))}
      {removal.show(({ id, teacherName, subjectName, sectionName }, close) => (
        <ReasonSheet
          onClose={close}
          title="Remove this assignment"
          description={`${teacherName ?? 'This teacher'} stops teaching ${subjectName ?? '—'} to ${sectionName ?? '—'}. If nothing else connects them to that class, they stop seeing its students, its register and its mark book.`}
          confirmLabel="Remove it"
          destructive
          placeholder="Reassigned to another teacher for the second semester"
          onConfirm={reason => remove.send({ id, reason })}
        />
      ))}
    </>
  );
}

/**
 * Plain display of the rows in the order they came. An overloaded teacher is marked twice, by the
 * hue of the icon and by a pill with the word, so the warning does not rest on colour alone.
 */
const Workload = ({ items }: { items: readonly TeacherWorkload[] }) => (
  <Section
    title="How loaded each teacher is"
    footer="The commonest cause of a timetable that cannot be generated is one teacher holding more periods than the week contains."
  >
    <LongList items={items} keyOf={({ teacherId }) => teacherId}>
      {({ name, periods, classes, overloaded }) => (
        <Row
          icon="person"
          hue={overloaded ? 'rose' : 'slate'}
          title={name}
          detail={`${periods} periods a week · ${classes} classes`}
          accessory={overloaded && <Pill label="Overloaded" tone="critical" />}
        />
      )}
    </LongList>
  </Section>
);
