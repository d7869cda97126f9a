/*
 * Shows who teaches the department's subjects, one row a person, with email, classes and the
 * syllabuses they write. Classes come from the teacher's own record, but authorship is found by
 * searching the department's syllabuses for that teacher's id.
 */
import type { Department, DepartmentTeacher } from '@/client/endpoints/departments';
import { groupedBy } from '@/ui/lists';
import { PersonRow } from '@/ui/PersonRow';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';

/** "Grade 9 Physics — 9A, 9B", a line for each subject in each grade. */
const teachingLines = ({ teaches }: DepartmentTeacher) =>
  groupedBy(teaches, ({ gradeLevelName, subjectName }) => `${gradeLevelName} ${subjectName}`).map(
    classes =>
      `${classes[0].gradeLevelName} ${classes[0].subjectName} — ${classes.map(({ sectionName }) => sectionName).join(', ')}`,
  );

export function Teachers({ department: { teachers, syllabuses } }: { department: Department }) {
  if (!teachers.length) {
    return (
      <StateView
        icon="teacher"
        title="Nobody teaches these subjects yet"
        detail="Teachers appear here once the timetable gives them one of your department’s subjects."
      />
    );
  }
  return (
    <Section>
      {teachers.map(teacher => {
        // A syllabus without a writer compares undefined with the id and drops out. Someone
        // writing two gets "Writes Physics, Grade 9; Biology, Grade 10"; someone writing none gets
        // false, which the filter below removes along with a missing email, so no blank line is
        // left.
        const written = syllabuses
          .filter(({ writer }) => writer?.id === teacher.id)
          .map(({ subject }) => `${subject.name}, ${subject.gradeLevel.name}`);
        return (
          <PersonRow
            key={teacher.id}
            name={teacher.name}
            photoUrl={null}
            detail={[
              teacher.email,
              ...teachingLines(teacher),
              written.length > 0 && `Writes ${written.join('; ')}`,
            ]
              .filter(Boolean)
              .join('\n')}
          />
        );
      })}
    </Section>
  );
}
