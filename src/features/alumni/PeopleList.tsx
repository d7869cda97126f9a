/*
 * Draws the alumni register as a search box, a row of year chips and a list of people. It keeps no
 * state of its own: the search text, the chosen year and the register's loading state come in as
 * props, and typing or picking goes back out through callbacks, so the caller has to pass the new
 * values in again. The helpers at the bottom turn one person into the detail lines and the pill of
 * a row.
 */
import { ChipPick } from '@/ui/Chip';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading, type ReadingState } from '@/ui/Reading';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { dotted } from '@/ui/words';
import { workOf, type Alumnus, type Register } from './alumnus';

type PeopleListProps = {
  register: ReadingState<Register>;
  typed: string;
  onType: (text: string) => void;
  /** The leaving year that is shown; all of them where it is empty. */
  year: string;
  onYear: (year: string) => void;
  onOpen: (id: string) => void;
};

export function PeopleList({ register, typed, onType, year, onYear, onOpen }: PeopleListProps) {
  // Object keys are strings, so the years are compared as numbers, latest first. While nothing has
  // loaded the list is empty, and one year alone shows no chips. { 2019: 4, 2021: 7 } gives "Every
  // year", "2021 · 7" and "2019 · 4".
  const years = Object.entries(register.data?.byYear ?? {}).sort(([a], [b]) => Number(b) - Number(a));
  return (
    <>
      <SearchBar value={typed} onChangeText={onType} placeholder="Name, employer or university" />
      {years.length > 1 && (
        <ChipPick
          options={[
            { value: '', label: 'Every year' },
            ...years.map(([left, count]) => ({ value: left, label: `${left} · ${count}` })),
          ]}
          value={year}
          onChange={onYear}
        />
      )}
      <Reading
        of={register}
        strict
        empty={{
          icon: 'school',
          title: 'Nobody on the register',
          detail:
            'Bring in a leaving year to create records from the children who graduated, or add someone by hand.',
        }}
      >
        {({ items }) => (
          <Section>
            <LongList items={items}>
              {person => (
                <PersonRow
                  name={person.fullName}
                  photoUrl={person.photoUrl ?? null}
                  detail={describe(person)}
                  pill={standing(person)}
                  onPress={() => onOpen(person.id)}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
    </>
  );
}

/**
 * At most two lines. The second is the work or, where no occupation is recorded, the university;
 * an employer without an occupation is not shown. The filter drops a missing second line, so the
 * text never ends in a bare line break.
 */
const describe = (person: Alumnus) =>
  [dotted(`Left in ${person.graduationYear}`, person.city), workOf(person) || person.university]
    .filter(Boolean)
    .join('\n');

/**
 * Consent comes first: somebody who also offers to mentor gets only "May contact". With neither,
 * the result is false and the row has no pill.
 */
const standing = ({ consentToContact, willingToMentor }: Alumnus) =>
  consentToContact ? (
    <Pill tone="positive" label="May contact" />
  ) : (
    willingToMentor && <Pill tone="accent" label="Mentor" />
  );
