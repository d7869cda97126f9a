/*
 * Lets a person choose whom a charge is for: the whole school, grade levels, classes or single
 * students. The caller holds the one Audience value; each tap builds a new object from it and
 * passes that to onChange, and no choice is kept in state here. Only the picker of the current
 * kind is mounted, so this part asks for the curriculum or the classes when their kind is shown.
 */
import { StyleSheet, View } from 'react-native';
import { Chip } from '@/ui/Chip';
import { Flow } from '@/ui/Flow';
import { toggled } from '@/ui/lists';
import { Reading } from '@/ui/Reading';
import { useClasses, useCurriculum } from '@/ui/schoolYear';
import { Segmented } from '@/ui/Segmented';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { AUDIENCES, type ChargeAudience } from './charge';

/** What was chosen under each kind of audience is kept while another is looked at. */
export interface Audience {
  audience: ChargeAudience;
  gradeLevelIds: readonly string[];
  sectionIds: readonly string[];
  students: readonly PickedStudent[];
}

/**
 * Looks only at the list of the current kind: with SECTIONS and no sectionIds it is false, even if
 * gradeLevelIds still holds two ids. SCHOOL is tested first because it needs no ids and has no
 * entry in the lookup.
 */
export const isChosen = ({ audience, gradeLevelIds, sectionIds, students }: Audience) =>
  audience === 'SCHOOL' ||
  { GRADE_LEVELS: gradeLevelIds, SECTIONS: sectionIds, STUDENTS: students }[audience].length > 0;

type AudienceFieldsProps = { yearId: string; value: Audience; onChange: (value: Audience) => void };

/**
 * StudentPick gets null as its value each time; the picks live in students and are drawn as chips.
 * An empty pick, or a student whose id is already listed, changes nothing, which keeps ids and
 * chip keys unique.
 */
export function AudienceFields({ yearId, value, onChange }: AudienceFieldsProps) {
  const { audience, gradeLevelIds, sectionIds, students } = value;
  return (
    <View style={styles.part}>
      <Text variant="headline">Who it is for</Text>
      <Segmented
        value={audience}
        onChange={chosen => onChange({ ...value, audience: chosen })}
        options={Object.entries(AUDIENCES).map(([kind, label]) => ({ value: kind as ChargeAudience, label }))}
      />
      {audience === 'GRADE_LEVELS' && (
        <Grades
          chosen={gradeLevelIds}
          onToggle={id => onChange({ ...value, gradeLevelIds: toggled(gradeLevelIds, id) })}
        />
      )}
      {audience === 'SECTIONS' && (
        <Classes
          yearId={yearId}
          chosen={sectionIds}
          onToggle={id => onChange({ ...value, sectionIds: toggled(sectionIds, id) })}
        />
      )}
      {audience === 'STUDENTS' && (
        <>
          <StudentPick
            label="Add a student"
            value={null}
            onChange={student =>
              student &&
              !students.some(({ id }) => id === student.id) &&
              onChange({ ...value, students: [...students, student] })
            }
          />
          <Flow>
            {students.map(({ id, name }) => (
              <Chip
                key={id}
                label={`${name}  ×`}
                onPress={() => onChange({ ...value, students: students.filter(each => each.id !== id) })}
              />
            ))}
          </Flow>
        </>
      )}
    </View>
  );
}

type ChoiceProps = { chosen: readonly string[]; onToggle: (id: string) => void };

/**
 * The levels are copied before sorting, because sort works in place and would reorder the array
 * that the hook returned.
 */
function Grades({ chosen, onToggle }: ChoiceProps) {
  const curriculum = useCurriculum();
  return (
    <Reading of={curriculum} loading={1}>
      {data => (
        <Choice
          items={[...(data?.gradeLevels ?? [])].sort((a, b) => a.sequence - b.sequence)}
          chosen={chosen}
          onToggle={onToggle}
        />
      )}
    </Reading>
  );
}

function Classes({ yearId, chosen, onToggle }: ChoiceProps & { yearId: string }) {
  const classes = useClasses(yearId);
  return (
    <Reading of={classes} loading={<Text tone="secondary">Reading the classes…</Text>}>
      {data => {
        // Inactive classes are not offered, so a year that has only those reads as having none.
        const active = data.filter(({ isActive }) => isActive);
        return active.length ? (
          <Choice items={active} chosen={chosen} onToggle={onToggle} />
        ) : (
          <Text tone="secondary">No classes set up for this year.</Text>
        );
      }}
    </Reading>
  );
}

const Choice = ({ items, chosen, onToggle }: ChoiceProps & { items: { id: string; name: string }[] }) => (
  <Flow>
    {items.map(({ id, name }) => (
      <Chip key={id} label={name} selected={chosen.includes(id)} onPress={() => onToggle(id)} />
    ))}
  </Flow>
);

const styles = StyleSheet.create({
  part: { gap: space.md },
});
