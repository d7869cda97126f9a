/*
 * Lists the school's departments as cards, with a last card for subjects that belong to none. One
 * query feeds the cards, the empty states and both sheets. Pressing Edit or the floating button
 * opens the department form, while Subjects opens the subject chooser for that card's department.
 * The chooser gets every subject from the query and a way to find which department holds one now,
 * because it works across departments and not just on its own.
 */
import { useQuery } from '@tanstack/react-query';
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { Fab } from '@/ui/Fab';
import { Flow } from '@/ui/Flow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { oneOf } from '@/ui/schoolLists';
import { Screen } from '@/ui/Screen';
import { StateView, type StateViewProps } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useSheet } from '@/ui/useSheet';
import { byName, groupLabel, type DepartmentSubject } from './byName';
import { departmentsQuery, type SchoolDepartment } from './departmentsQuery';
import { DepartmentSheet } from './DepartmentSheet';
import { DepartmentSubjects } from './DepartmentSubjects';

/** How the subjects are grouped, and who leads each group. */
export function DepartmentsScreen() {
  // The result is shared by the reading below, the two sheets and the derived lists, so they work
  // from the same answer.
  const list = useQuery(departmentsQuery);
  // Null stands for a department that does not exist yet: the floating button opens the sheet with
  // null, a card's Edit with its department. The chooser below has no such case, since subjects
  // are picked for an existing department.
  const editing = useSheet<SchoolDepartment | null>(oneOf(list));
  const choosing = useSheet<SchoolDepartment>(oneOf(list));

  // Before the first answer both lists fall back to empty, so the lines below need no loading
  // case.
  const items = list.data?.items ?? [];
  // Subjects held by departments come first, in department order, then the unassigned. Two
  // departments with 3 and 2 subjects and 4 unassigned give 9.
  const all = [...items.flatMap(({ subjects }) => subjects), ...(list.data?.unassigned ?? [])];
  // Gives the first department whose subjects include the id, or null when none does, as for an
  // unassigned subject.
  const ownerOf = (subjectId: string) =>
    items.find(({ subjects }) => subjects.some(({ id }) => id === subjectId)) ?? null;

  return (
    <>
      <Screen title="Departments" shows={[list]} gap="lg">
        <Text variant="footnote" tone="secondary">
          Group subjects and choose who leads each. The head appoints syllabus writers and sends notices to
          the department.
        </Text>
        <Reading
          of={list}
          isEmpty={({ items, unassigned }) => !items.length && !unassigned.length}
          empty={NONE}
        >
          {({ unassigned }) => (
            <>
              {!items.length && <StateView {...NONE} />}
              {items.map(department => (
                <DepartmentCard
                  key={department.id}
                  department={department}
                  onSubjects={() => choosing.open(department)}
                  onEdit={() => editing.open(department)}
                />
              ))}
              {unassigned.length > 0 && (
                <Card gap="md">
                  <Text variant="headline" role="heading">
                    Not in any department
                  </Text>
                  <Text variant="footnote" tone="secondary">
                    Nobody appoints a syllabus writer for these; the principal can, from Subject syllabus.
                  </Text>
                  <SubjectPills subjects={unassigned} />
                </Card>
              )}
            </>
          )}
        </Reading>
      </Screen>
      <Fab label="New department" onPress={() => editing.open(null)} />

      {editing.show((department, close) => (
        <DepartmentSheet department={department} onClose={close} />
      ))}
      {choosing.show((department, close) => (
        <DepartmentSubjects department={department} all={all} ownerOf={ownerOf} onClose={close} />
      ))}
    </>
  );
}

/**
 * Used twice: in place of the whole reading when there are neither departments nor unassigned
 * subjects, and above the unassigned card when only departments are missing.
 */
const NONE: StateViewProps = {
  icon: 'people',
  title: 'No departments yet',
  detail: 'Create one — Sciences, Languages — then choose its subjects and its head.',
};

type DepartmentCardProps = { department: SchoolDepartment; onSubjects: () => void; onEdit: () => void };

/**
 * A null or empty description leaves no gap, while a missing head or an empty subject list is
 * spelled out.
 */
function DepartmentCard({ department, onSubjects, onEdit }: DepartmentCardProps) {
  const { name, description, head, subjects } = department;
  return (
    <Card gap="md">
      <View style={{ gap: space.xs }}>
        <Text variant="headline" role="heading">
          {name}
        </Text>
        {description && (
          <Text variant="callout" tone="secondary">
            {description}
          </Text>
        )}
      </View>
      <View style={{ flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm }}>
        <Text variant="callout">{head ? `Head: ${head.name}` : 'Head:'}</Text>
        {!head && <Pill label="Nobody appointed" tone="caution" />}
      </View>
      {subjects.length ? (
        <SubjectPills subjects={subjects} />
      ) : (
        <Text variant="footnote" tone="secondary">
          No subjects yet.
        </Text>
      )}
      <ButtonPair>
        <Button compact variant="tinted" label="Subjects" onPress={onSubjects} />
        <Button compact variant="outline" label="Edit" onPress={onEdit} />
      </ButtonPair>
    </Card>
  );
}

/**
 * Shows one pill for each subject name, not for each subject: Physics in Grade 9 and Grade 11
 * becomes a single "Physics · Grade 9 – Grade 11". Grouping by name makes the name unique here, so
 * it can serve as the key.
 */
const SubjectPills = ({ subjects }: { subjects: readonly DepartmentSubject[] }) => (
  <Flow>
    {byName(subjects).map(group => (
      <Pill key={group.name} wraps label={groupLabel(group)} />
    ))}
  </Flow>
);
