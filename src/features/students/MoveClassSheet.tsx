/*
 * Moves a pupil's enrolment to another class of the same year group. It first works out which
 * school year the enrolment belongs to, then loads that year's classes and offers those that fit.
 * For a pupil with a class the year comes from that class; for one without, it comes from their
 * history or, failing that, the current year. The move changes the existing enrolment by its id.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { academic } from '@/client/endpoints/academic';
import { students, type StudentDetail } from '@/client/endpoints/students';
import type { ClassDetail } from '@/features/classes/classDetail';
import { ROLL } from '@/features/years/roll';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { fullName } from '@/ui/names';
import { useClasses, useYears } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { isCurrentYear } from '@/ui/terms';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { historyQuery } from './YearsOnTheRoll';

type MoveClassSheetProps = { student: StudentDetail; onClose: () => void };

/** Moves a pupil to another class of their year group. */
export function MoveClassSheet({ student, onClose }: MoveClassSheetProps) {
  const name = fullName(student);
  // The sheet needs a student with at least one enrolment; with none, reading section below would
  // throw.
  const enrolment = student.enrollments[0]!;
  const { section, gradeLevel } = enrolment;
  const [classId, setClassId] = useState('');
  const years = useYears();
  // Runs only when there is a class, which is what makes section!.id sound.
  const present = useQuery({
    queryKey: ['academic', 'class', section?.id],
    queryFn: () => academic.class<ClassDetail>(section!.id),
    enabled: !!section,
  });
  // Needed only for a pupil without a class, where no class can tell the year.
  const history = useQuery({ ...historyQuery(student.id), enabled: !section });
  // The first year in the history with no class and the same year group name.
  const waiting = history.data?.items.find(year => !year.section && year.gradeLevel === gradeLevel?.name);
  // If the waiting year is 2017, this picks the school year whose ethiopianYear is 2017; with no
  // waiting year it picks the current one.
  const waitsIn = years.data?.items.find(year =>
    waiting ? year.ethiopianYear === waiting.ethiopianYear : isCurrentYear(year),
  );
  // Who has been enrolled for the next year already moves within that.
  const yearId = section ? present.data?.academicYear.id : history.isPending ? undefined : waitsIn?.id;
  // yearId stays undefined while the class or the history is loading, so a wrong year isn't used
  // meanwhile.
  const classes = useClasses(yearId);
  // Leaves out the present class and other year groups. Without a gradeLevel on the enrolment,
  // every other class of the year is offered.
  const offered = classes.data?.filter(
    ({ id, gradeLevel: { name } }) => id !== section?.id && (!gradeLevel || name === gradeLevel.name),
  );
  const move = useChange((to: string) => students.moveClass<{ sectionName: string }>(enrolment.id, to), {
    writes: ({ enrollments: [now] }: StudentDetail) => now?.section?.id,
    touches: ROLL,
    // Reads the student again and finds the enrolment by id, not by position. If it is now in the
    // wanted class, the result has the same shape as the move's own reply, so done can name the
    // class; otherwise it is falsy.
    lookUp: async to => {
      const { enrollments } = await students.get(student.id);
      const now = enrollments.find(({ id }) => id === enrolment.id)?.section;
      return now?.id === to && { sectionName: now.name };
    },
    done: ({ sectionName }) => [`${name} moved`, `Now in ${sectionName}.`],
    failed: 'Not moved',
    onDone: onClose,
  });
  // The banner needs a loaded list that is empty. While offered is still undefined, the field is
  // shown without options.
  return (
    <Sheet
      onClose={onClose}
      title={`Move ${name}`}
      subtitle="Both class rolls move with them, in one step."
      footer={
        <Button label="Move them" disabled={!classId} busy={move.busy} onPress={() => move.run(classId)} />
      }
    >
      <FormProblem error={years.error ?? present.error ?? classes.error} />
      <Text variant="callout" tone="secondary">
        {`Currently in ${section?.name ?? 'no class'}${gradeLevel ? ` (${gradeLevel.name})` : ''}.`}
      </Text>
      {offered?.length === 0 ? (
        <Banner
          tone="caution"
          title={`There is no other class in ${gradeLevel?.name ?? 'this year group'}.`}
          detail="Open one under Classes first."
        />
      ) : (
        <SelectField
          required
          label="Move to"
          placeholder="Choose a class"
          value={classId}
          options={(offered ?? []).map(({ id, name, enrolledCount, capacity }) => ({
            value: id,
            label: name,
            detail: `${enrolledCount}/${capacity}`,
          }))}
          onChange={setClassId}
        />
      )}
    </Sheet>
  );
}
