/*
 * Collects a year, a class, a subject and an optional description, and creates a course from them
 * with the signed-in user as its teacher. The choice of class drives the rest: its year group is
 * looked up in the curriculum, and that gives the subjects on offer. So a class has to be chosen
 * before a subject, and choosing another class clears the subject. `useSave` sends the result and
 * closes the sheet.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { academic } from '@/client/endpoints/academic';
import { learning } from '@/client/endpoints/learning';
import { useSignedIn } from '@/shell/session';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { optionsOf } from '@/ui/lists';
import { useCurriculum, useYearGroup, useYears } from '@/ui/schoolYear';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { byGrade } from '@/ui/terms';
import { useSave } from '@/ui/useSave';

/** Opens a subject for a class; whoever opens it teaches it. */
export function NewCourseSheet({ onClose }: { onClose: () => void }) {
  const teacherId = useSignedIn().snapshot.user.id;
  // In the three ids '' stands for not chosen yet, and the button stays disabled while one of them
  // is empty.
  const [academicYearId, setYearId] = useState('');
  const [sectionId, setSectionId] = useState('');
  const [subjectId, setSubjectId] = useState('');
  const [description, setDescription] = useState('');

  const years = useYears();
  const classes = useQuery({
    queryKey: ['academic', 'classes', 'all'],
    // Asks without a filter, so classes of several years can come back together.
    queryFn: () => academic.classes({}),
  });
  const curriculum = useCurriculum();
  const section = classes.data?.items.find(({ id }) => id === sectionId);
  // The class and the curriculum are matched by the name of the grade level, and the id is taken
  // from the curriculum. If the class is not chosen, a query is still loading or no name matches,
  // this is undefined and the subject list has nothing to offer.
  const gradeId = curriculum.data?.gradeLevels?.find(({ name }) => name === section?.gradeLevel.name)?.id;
  const subjects = useYearGroup(gradeId).data?.subjects;
  // Kept as an object because `isIt` needs the name of the subject, not just its id.
  const subject = subjects?.find(({ id }) => id === subjectId);

  const open = useSave({
    list: {
      queryKey: ['learning', 'courses', academicYearId],
      // Reads the courses of the chosen year alone, so a class of the same name in another year
      // cannot be taken for this one.
      queryFn: () => learning.courses({ academicYearId }),
    },
    // A blank description becomes undefined rather than an empty text.
    body: () => ({
      sectionId,
      subjectId,
      academicYearId,
      teacherId,
      description: description.trim() || undefined,
    }),
    add: learning.createCourse,
    // Year, class, subject and teacher are not sent on an update. The description goes back from
    // undefined to '', so that clearing the field also clears a text saved before.
    update: (id, sent) => learning.updateCourse(id, { description: sent.description ?? '' }),
    // Compares names, taken from the class and subject chosen on the sheet, since `sent` carries
    // ids.
    isIt: course => course.section.name === section?.name && course.subject.name === subject?.name,
    // Joins the three ids into one text, such as "y1,s1,m1". The description stays out of it,
    // being the one thing that `update` can change on the same course.
    about: sent => [sent.academicYearId, sent.sectionId, sent.subjectId].join(),
    touches: [['learning']],
    done: ['Space opened', 'Add some materials, then share it with the class.'],
    failed: 'Not opened',
    onDone: onClose,
  });

  return (
    <Sheet
      onClose={onClose}
      title="Open a course space"
      footer={
        <Button
          label="Open it"
          disabled={!academicYearId || !sectionId || !subjectId}
          busy={open.busy}
          onPress={open.run}
        />
      }
    >
      <SelectField
        label="Academic year"
        required
        placeholder="Choose a year"
        options={optionsOf(years.data?.items)}
        value={academicYearId}
        onChange={setYearId}
      />
      <SelectField
        label="Class"
        required
        placeholder="Choose a class"
        // Each year has its own 9A.
        options={[...(classes.data?.items ?? [])].sort(byGrade).map(each => ({
          value: each.id,
          label: each.name,
          detail: years.data?.items.find(({ id }) => id === each.academicYearId)?.label,
        }))}
        value={sectionId}
        onChange={id => {
          setSectionId(id);
          // Subjects depend on the year group of the class. If the old id stayed, the button would
          // remain enabled with a subject that the new class may not have.
          setSubjectId('');
        }}
      />
      <SelectField
        label="Subject"
        required
        placeholder="Choose a subject"
        hint={sectionId ? undefined : 'Choose a class first — subjects follow its year group.'}
        disabled={!sectionId}
        options={optionsOf(subjects)}
        value={subjectId}
        onChange={setSubjectId}
      />
      <Field
        label="Description (optional)"
        placeholder="What this term covers."
        multiline
        value={description}
        onChangeText={setDescription}
      />
    </Sheet>
  );
}
