/*
 * Lets the head choose, replace or remove the writer of one subject's syllabus in one grade. The
 * choices are the candidates that come with the row, plus the present writer if they are no longer
 * among them. Choosing and removing run the same change, with a person or with null, and the sheet
 * closes once it is done.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import type { DepartmentSyllabus } from '@/client/endpoints/departments';
import { learning } from '@/client/endpoints/learning';
import { Button } from '@/ui/Button';
import { Fields } from '@/ui/Fields';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';

/** Appoints the one who writes a syllabus, among those who teach the subject in this grade. */
export function WriterSheet({ row, onClose }: { row: DepartmentSyllabus; onClose: () => void }) {
  const { curriculumId, subject, writer, candidates } = row;
  const grade = subject.gradeLevel.name;
  // With no writer this compares against undefined and is false, which is why the next line tests
  // the writer as well.
  const isCandidate = candidates.some(({ id }) => id === writer?.id);
  // Keeps the present writer visible when they are not a candidate: candidates A and B with writer
  // C give A, B, C. Without this, nobody in the list would be marked as writing it.
  const choices = writer && !isCandidate ? [...candidates, writer] : candidates;

  const appoint = useChange(
    (person: { id: string; name: string } | null) =>
      learning.appointCurriculumOwner(curriculumId, person?.id ?? null),
    {
      // Reads from a syllabus the value this change sets, the writer's id, which is undefined when
      // nobody is appointed.
      writes: (now: DepartmentSyllabus) => now.writer?.id,
      touches: [['departments', 'workspace'], ['learning']],
      // The person is the argument the change was run with, so null here means the appointment was
      // removed.
      done: (_, person) =>
        person
          ? [`${person.name} writes ${subject.name}`, `They can now add the ${grade} syllabus and materials.`]
          : 'Appointment removed',
      failed: 'Not appointed',
      onDone: onClose,
    },
  );
  return (
    <Sheet
      onClose={onClose}
      title={`${subject.name}, ${grade}`}
      subtitle="Who writes the syllabus and materials"
    >
      <Fields closed={appoint.busy} style={{ gap: space.lg }}>
        {!choices.length && (
          <StateView
            icon="teacher"
            title="No teacher in this grade yet"
            detail="Teachers become choices here once the timetable gives them this subject."
          />
        )}
        {choices.length > 0 && (
          <Section>
            {choices.map(person => {
              // The present writer's row is marked and pressing it does nothing, so the same
              // appointment is not sent twice.
              const writesIt = person.id === writer?.id;
              return (
                <PersonRow
                  key={person.id}
                  name={person.name}
                  photoUrl={null}
                  selected={writesIt}
                  pill={writesIt && <Pill label="Writes it" tone="positive" />}
                  onPress={() => !writesIt && appoint.run(person)}
                />
              );
            })}
          </Section>
        )}
        {writer && (
          <Button variant="plain" label="Remove the appointment" onPress={() => appoint.run(null)} />
        )}
      </Fields>
      <Button
        variant="tinted"
        icon="book"
        label="View the syllabus"
        onPress={() => {
          // The sheet is closed before moving on, so that it is not left open over the page that
          // follows.
          onClose();
          router.push(path('/learning/curriculum', curriculumId));
        }}
      />
    </Sheet>
  );
}
