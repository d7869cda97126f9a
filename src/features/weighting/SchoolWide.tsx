/*
 * Lists who teaches which year group and how each of them weighs the marks there, with those who
 * have set nothing at the top. The query loads the assignments for one academic year, inOrder
 * sorts them as they are read, and the footer counts the same sorted list that the rows are drawn
 * from.
 */
import { useQuery } from '@tanstack/react-query';
import { gradebook } from '@/client/endpoints/gradebook';
import { LongList } from '@/ui/LongList';
import { compareNames } from '@/ui/names';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import type { WeightingScheme } from './draft';
import { kindOf } from './kinds';

/** What somebody teaches in a year group, with how they count it. */
interface Assignment {
  /**
   * The same teacher can stand in several rows, one for each year group, so a row's key joins the
   * teacher's id and the year group's id.
   */
  teacher: { id: string; name: string };
  /**
   * The sequence settles the order of one teacher's year groups, after the names have compared
   * equal.
   */
  gradeLevel: { id: string; name: string; sequence: number };
  subjects: { name: string }[];
  /**
   * Null means that no weighting is set: the row turns amber, carries the 'Not set' pill and sorts
   * first, since Number(false) - Number(true) is -1.
   */
  scheme: Pick<WeightingScheme, 'components' | 'note'> | null;
}

/** Those without a weighting come first. */
const inOrder = ({ items }: { items: Assignment[] }) =>
  [...items].sort(
    (a, b) =>
      Number(!!a.scheme) - Number(!!b.scheme) ||
      compareNames(a.teacher.name, b.teacher.name) ||
      a.gradeLevel.sequence - b.gradeLevel.sequence,
  );

/** How everybody at the school weighs their marks. */
export function SchoolWide({ academicYearId }: { academicYearId: string }) {
  // The key begins with 'weighting', so a change that touches that prefix covers this list too.
  // Sorting happens in select, on a copy, which leaves the cached answer in the order it arrived.
  const assignments = useQuery({
    queryKey: ['weighting', 'overview', academicYearId],
    queryFn: () => gradebook.weightingOverview<{ items: Assignment[] }>({ academicYearId }),
    select: inOrder,
  });
  // Subjects, shares and note each take a line of the detail. Filtering out the empty ones keeps a
  // row without a scheme or note from ending in blank lines.
  return (
    <Reading of={assignments} inForm loading={3}>
      {items => (
        <Section
          title="Across the school"
          footer={`${items.length} teaching assignments · ${items.filter(({ scheme }) => !scheme).length} with no weighting set`}
        >
          <LongList items={items} keyOf={({ teacher, gradeLevel }) => `${teacher.id} ${gradeLevel.id}`}>
            {({ teacher, gradeLevel, subjects, scheme }) => (
              <Row
                icon="teacher"
                hue={scheme ? 'green' : 'amber'}
                sentences
                title={`${teacher.name} · ${gradeLevel.name}`}
                detail={[
                  subjects.map(({ name }) => name).join(', '),
                  scheme?.components
                    .map(({ type, weight }) => `${kindOf(type).label} ${weight}%`)
                    .join(' · '),
                  scheme?.note,
                ]
                  .filter(Boolean)
                  .join('\n')}
                note={!scheme && <Pill label="Not set" tone="caution" />}
              />
            )}
          </LongList>
        </Section>
      )}
    </Reading>
  );
}
