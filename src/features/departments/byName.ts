import { groupedBy } from '@/ui/lists';
import { compareNames } from '@/ui/names';

export interface DepartmentSubject {
  id: string;
  name: string;
  gradeLevel: { name: string; sequence: number };
}

/** What the school teaches under one name, in whatever grades. */
interface SubjectGroup {
  name: string;
  /** From the first grade to the last: "Grade 9 – Grade 12". */
  grades: string;
  subjects: readonly DepartmentSubject[];
}

/** People choose "Mathematics", though every grade has a subject of its own by that name. */
export const byName = (subjects: readonly DepartmentSubject[]): SubjectGroup[] =>
  groupedBy(subjects, ({ name }) => name)
    .map(group => {
      const inOrder = group.sort((a, b) => a.gradeLevel.sequence - b.gradeLevel.sequence);
      const [first, last] = [inOrder[0]!, inOrder.at(-1)!].map(({ gradeLevel }) => gradeLevel.name);
      return {
        name: group[0].name,
        grades: group.length > 1 ? `${first} – ${last}` : first!,
        subjects: inOrder,
      };
    })
    .sort((a, b) => compareNames(a.name, b.name));

export const groupLabel = ({ name, grades }: SubjectGroup) => `${name} · ${grades}`;
