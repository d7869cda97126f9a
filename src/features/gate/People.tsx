/*
 * Lists the people a desk search has found and reports the one pressed to the parent, which owns
 * the choice. An empty result gets the same sentence as a failed search.
 */
import { IconBadge } from '@/ui/Icon';
import { Person } from '@/ui/Person';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { RowFrame } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { Text } from '@/ui/Text';

/** Somebody the desk has found. */
export interface DeskPerson {
  /** "STUDENT" for a pupil; all others work here. */
  type: string;
  /**
   * A pupil's or a staff member's id, depending on the type; the desk sends it as studentId or
   * staffId accordingly.
   */
  id: string;
  name: string;
  number: string;
  /** None while no gate knows them. */
  enrolment: { id: string } | null;
}

type PeopleProps = {
  of: ReadingState<{ items: DeskPerson[] }>;
  /**
   * With nobody chosen the comparison is against undefined, so no row is marked.
   */
  chosen: DeskPerson | undefined;
  onChoose: (person: DeskPerson) => void;
};

export const People = ({ of, chosen, onChoose }: PeopleProps) => (
  <Reading of={of} loading={2} failed="Nobody by that name or number.">
    {({ items }) =>
      items.length ? (
        <Section>
          {items.map(person => {
            // Anything other than "STUDENT" is drawn as staff, the same test the desk uses when it
            // starts a capture.
            const isPupil = person.type === 'STUDENT';
            // The "Known" pill needs only an enrolment to exist; it does not tell whether the
            // gates are ready.
            return (
              <RowFrame
                key={person.id}
                leading={
                  <IconBadge
                    icon={isPupil ? 'students' : 'teacher'}
                    hue={isPupil ? 'blue' : 'violet'}
                    size={30}
                  />
                }
                selected={person.id === chosen?.id}
                onPress={() => onChoose(person)}
              >
                <Person
                  name={person.name}
                  detail={`${isPupil ? 'Pupil' : 'Staff'} · ${person.number}`}
                  pill={person.enrolment && <Pill label="Known" tone="positive" />}
                />
              </RowFrame>
            );
          })}
        </Section>
      ) : (
        <Text variant="callout" tone="secondary">
          Nobody by that name or number.
        </Text>
      )
    }
  </Reading>
);
