/*
 * Lets the user tick which subjects belong to a department, with one row per subject name covering
 * all its grades. Only the rows touched here are remembered; the rest follow the department's own
 * list. Saving fetches that list afresh, lays the touched rows over it and sends the ids of
 * everything ticked.
 */
import { useState } from 'react';
import { departments } from '@/client/endpoints/departments';
import { Button } from '@/ui/Button';
import { plural } from '@/ui/numbers';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { byName, type DepartmentSubject } from './byName';
import { departmentsQuery, type SchoolDepartment } from './departmentsQuery';

type DepartmentSubjectsProps = {
  department: SchoolDepartment;
  /** Every subject of the school. */
  all: readonly DepartmentSubject[];
  /**
   * Null where no department holds the subject.
   */
  ownerOf: (subjectId: string) => SchoolDepartment | null;
  onClose: () => void;
};

/** Which subjects a department holds. One that is ticked comes in every grade, and out of any other department. */
export function DepartmentSubjects({ department, all, ownerOf, onClose }: DepartmentSubjectsProps) {
  const groups = byName(all);
  /** The ticks that were given or taken here. The others stay as they are, also where a colleague changes them. */
  const [changed, setChanged] = useState<Readonly<Record<string, boolean>>>({});
  // A touched row wins, and ?? lets a recorded false count, where || would fall through to the old
  // tick. The second argument is the department to compare with; if it is undefined, the one from
  // the props is used.
  const isTicked = (name: string, { subjects } = department) =>
    changed[name] ?? subjects.some(subject => subject.name === name);
  const save = useChange(
    async () => {
      // Read again at the moment of saving, so a tick that a colleague changed meanwhile is kept
      // unless the same row was touched here.
      const { items } = await departmentsQuery.queryFn();
      const now = items.find(({ id }) => id === department.id);
      // Goes from names back to ids: one ticked name held in grades 5 and 6 sends two ids.
      // Subjects that are not ticked are simply left out of the list.
      return departments.setSubjects(
        department.id,
        all.filter(({ name }) => isTicked(name, now)).map(({ id }) => id),
      );
    },
    {
      touches: [['departments']],
      done: 'Subjects saved',
      failed: 'Not saved',
      onDone: onClose,
    },
  );

  // The button counts names, not ids, so that subject in two grades adds 1 to its figure.
  return (
    <Sheet
      onClose={onClose}
      title={`${department.name}: subjects`}
      subtitle="A subject ticked here moves out of any other department."
      footer={
        <Button
          label={`Save ${plural(groups.filter(({ name }) => isTicked(name)).length, 'subject')}`}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <Section>
        {groups.map(({ name, grades, subjects }) => {
          // The grades of one name may have different owners; the first that is another department
          // is the one named. Subjects without an owner are passed over.
          const other = subjects
            .map(({ id }) => ownerOf(id))
            .find(owner => owner && owner.id !== department.id);
          // A tap records the opposite of what the row shows now. Tapping twice brings the tick
          // back but leaves the row recorded, so it no longer follows a colleague's change.
          return (
            <Row
              key={name}
              title={name}
              detail={other ? `${grades} · now in ${other.name}` : grades}
              selected={isTicked(name)}
              onPress={() => setChanged({ ...changed, [name]: !isTicked(name) })}
            />
          );
        })}
      </Section>
    </Sheet>
  );
}
