/*
 * A form in a sheet that gives one class a teacher for one subject. The choices run in a chain:
 * the class picked leads to a year group, the year group to the subjects on offer, and the subject
 * to the figure suggested for the periods. The teacher stands outside that chain, and the options
 * for it come ready from the caller. The choices are kept as local state, from which the body is
 * built when the save runs, and the sheet's own onClose is handed over as onDone.
 */
import { useState } from 'react';
import { timetable } from '@/client/endpoints/timetable';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { readCount } from '@/ui/figure';
import { optionsOf } from '@/ui/lists';
import type { SelectOption } from '@/ui/OptionSheet';
import { useClasses, useCurriculum, useYearGroup } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useSave } from '@/ui/useSave';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { classLoadsQuery } from './classLoadsQuery';

type AssignSheetProps = {
  academicYearId: string;
  teachers: readonly SelectOption[];
  onClose: () => void;
};

/** One teacher, one class, one subject. */
export function AssignSheet({ academicYearId, teachers, onClose }: AssignSheetProps) {
  const [sectionId, setSectionId] = useState('');
  const [subjectId, setSubjectId] = useState('');
  const [periods, setPeriods] = useState('');
  const [teacherId, setTeacherId] = useState('');

  const classes = useClasses(academicYearId);
  const curriculum = useCurriculum();
  // Undefined until the classes have loaded and one is chosen. Each step below passes that on, so
  // the subject list is simply empty in the meantime.
  const yearGroup = classes.data?.find(({ id }) => id === sectionId)?.gradeLevel.name;
  // A class gives its year group by name here, while useYearGroup takes an id, so the curriculum's
  // year groups are searched for the one with the same name.
  const gradeLevelId = curriculum.data?.gradeLevels?.find(({ name }) => name === yearGroup)?.id;
  // A subject without an isActive flag stays on offer; one is dropped only when the flag is
  // exactly false.
  const subjects = useYearGroup(gradeLevelId).data?.subjects.filter(({ isActive }) => isActive !== false);
  const subject = subjects?.find(({ id }) => id === subjectId);

  const assign = useSave({
    // Keyed by the class in the body that was sent, not by the one now chosen in the form, which
    // may have changed since.
    list: sent => classLoadsQuery(academicYearId, sent.sectionId),
    // Periods that are blank or only spaces go out as undefined, so the field is left unset and
    // not sent as a zero. Anything else goes through readCount.
    body: () => ({
      academicYearId,
      sectionId,
      subjectId,
      teacherId,
      periodsPerWeek: periods.trim() ? readCount(periods) : undefined,
    }),
    add: timetable.assignTeaching,
    // The list already holds one class alone, so subject and teacher are enough to tell the
    // assignment. The periods are not compared.
    isIt: (load, sent) => load.subjectId === sent.subjectId && load.teacherId === sent.teacherId,
    // Class and subject without the teacher: choosing another teacher for the same class and
    // subject gives the same text.
    about: sent => `${sent.sectionId} ${sent.subjectId}`,
    touches: [['teaching-loads'], ['timetable']],
    done: ['Teacher assigned', 'They can now see that class and its students.'],
    failed: 'Not assigned',
    onDone: onClose,
  });

  const problems = fieldProblems(assign.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Assign a teacher"
      subtitle="One teacher, one class, one subject. A class can have a different teacher for each subject."
      footer={
        <>
          <StillMissing fields={missingOf({ Class: sectionId, Subject: subjectId, Teacher: teacherId })} />
          <Button
            label="Assign"
            disabled={!sectionId || !subjectId || !teacherId}
            busy={assign.busy}
            onPress={assign.run}
          />
        </>
      }
    >
      <SelectField
        label="Class"
        required
        placeholder="Choose a class"
        options={(classes.data ?? []).map(({ id, name, gradeLevel: { name: detail } }) => ({
          value: id,
          label: name,
          detail,
        }))}
        value={sectionId}
        onChange={id => {
          setSectionId(id);
          // The subject was picked from the old class's year group, and its id may not exist in
          // the new one. Left in place, it would keep the Assign button enabled with a subject
          // that the list no longer offers.
          setSubjectId('');
        }}
      />
      <SelectField
        label="Subject"
        required
        placeholder={sectionId ? 'Choose a subject' : 'Choose a class first'}
        hint={
          sectionId && subjects?.length === 0
            ? 'That year group has no subjects yet — add them under Curriculum.'
            : 'Only the subjects that year group is taught.'
        }
        options={optionsOf(subjects)}
        value={subjectId}
        onChange={setSubjectId}
      />
      <Field
        label="Periods a week"
        problem={problems.periodsPerWeek}
        hint="Optional. Left blank, the subject's own figure is used."
        figure="count"
        placeholder={subject ? String(subject.periodsPerWeek) : ''}
        value={periods}
        onChangeText={setPeriods}
      />
      <SelectField
        label="Teacher"
        required
        placeholder="Choose a teacher"
        options={teachers}
        value={teacherId}
        onChange={setTeacherId}
      />
      <Text variant="footnote" tone="secondary">
        Assigning somebody here is what lets them open that class’s register and mark book.
      </Text>
    </Sheet>
  );
}
