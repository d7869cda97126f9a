import { useState } from 'react';
import { departments } from '@/client/endpoints/departments';
import { Button } from '@/ui/Button';
import { plural } from '@/ui/format';
import { toggled } from '@/ui/lists';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';
import { byName, type DepartmentSubject } from './byName';
import type { SchoolDepartment } from './departmentsQuery';

type DepartmentSubjectsProps = {
  department: SchoolDepartment;
  /** Every subject of the school. */
  all: readonly DepartmentSubject[];
  ownerOf: (subjectId: string) => SchoolDepartment | null;
  onClose: () => void;
};

/** Which subjects a department holds. One that is ticked comes in every grade, and out of any other department. */
export function DepartmentSubjects({ department, all, ownerOf, onClose }: DepartmentSubjectsProps) {
  const [ticked, setTicked] = useState<readonly string[]>(() => [
    ...new Set(department.subjects.map(({ name }) => name)),
  ]);
  const save = useChange(
    () =>
      departments.setSubjects(
        department.id,
        all.filter(({ name }) => ticked.includes(name)).map(({ id }) => id),
      ),
    {
      touches: [['departments']],
      done: 'Subjects saved',
      failed: 'Not saved',
      onDone: onClose,
    },
  );
  const toggle = (name: string) => setTicked(now => toggled(now, name));

  return (
    <Sheet
      onClose={onClose}
      title={`${department.name}: subjects`}
      subtitle="A subject ticked here moves out of any other department."
      footer={
        <Button label={`Save ${plural(ticked.length, 'subject')}`} busy={save.busy} onPress={save.run} />
      }
    >
      <Section>
        {byName(all).map(({ name, grades, subjects }) => {
          const other = subjects
            .map(({ id }) => ownerOf(id))
            .find(owner => owner && owner.id !== department.id);
          return (
            <Row
              key={name}
              title={name}
              detail={other ? `${grades} · now in ${other.name}` : grades}
              selected={ticked.includes(name)}
              onPress={() => toggle(name)}
            />
          );
        })}
      </Section>
    </Sheet>
  );
}
