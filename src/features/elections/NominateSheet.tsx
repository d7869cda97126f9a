/*
 * Finds a person by search, lets the wording on the ballot be edited, and adds them to one
 * election as a candidate. The electorate decides which register is searched and which id field is
 * sent, so both have to follow the same isPupil flag. A choice in PersonSearch travels up through
 * onChoose, replaces the search with a single row and fills in the name. The save then builds its
 * body from that person and the three text fields, and closes the sheet when it is done.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { hr, type StaffMember } from '@/client/endpoints/hr';
import { operations } from '@/client/endpoints/operations';
import { students } from '@/client/endpoints/students';
import { hasEnded } from '@/features/staff/staff';
import { useI18n } from '@/i18n/app';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { nameOf } from '@/ui/names';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useDebounced } from '@/ui/useDebounced';
import { useSave } from '@/ui/useSave';
import { dotted } from '@/ui/words';
import { touchedBy, type Election, type Electorate } from './election';

interface Person {
  id: string;
  name: string;
  detail?: string;
}

/**
 * The part of a pupil search result that is used here. The number may be null or absent, and
 * pupilsOf turns null into undefined because Person.detail does not accept null.
 */
interface FoundPupil {
  id: string;
  firstName: string;
  lastName: string;
  studentNumber?: string | null;
}

/**
 * Serves three places that must agree: the page size of the pupil search, the cut in staffOf, and
 * the test for the footer. Nine results show no footer; ten do, since a full list may have left
 * people out.
 */
const OFFERED = 10;

/** Of the staff only those with an account can stand: the ballot names them by it. */
const staffOf = ({ items }: { items: StaffMember[] }): Person[] =>
  items
    .filter(member => !hasEnded(member))
    .flatMap(({ userId, person, employeeNumber, jobTitle }) =>
      userId ? { id: userId, name: person?.fullName ?? employeeNumber, detail: jobTitle } : [],
    )
    .slice(0, OFFERED);

/**
 * Needs no cut of its own, unlike staffOf, because the request already asks for no more than
 * OFFERED pupils.
 */
const pupilsOf = ({ items }: { items: FoundPupil[] }): Person[] =>
  items.map(pupil => ({
    id: pupil.id,
    name: nameOf(pupil),
    detail: pupil.studentNumber ?? undefined,
  }));

type NominateSheetProps = { electionId: string; electorate: Electorate; onClose: () => void };

/** Puts somebody on the ballot: a pupil where the pupils vote alone, otherwise a member of staff. */
export function NominateSheet({ electionId, electorate, onClose }: NominateSheetProps) {
  // While this is null the search is shown and the button is disabled. Tapping the chosen row sets
  // it back to null but leaves the three texts as they are.
  const [person, setPerson] = useState<Person | null>(null);
  const [name, setName] = useState('');
  const [subtitle, setSubtitle] = useState('');
  const [statement, setStatement] = useState('');
  const isPupil = electorate === 'STUDENTS';

  // Somebody who stands on the ballot twice shares their votes with themselves.
  const add = useSave({
    list: {
      queryKey: ['operations', 'election', electionId, 'candidates'],
      // Candidates are read out of the whole election. The key has an extra last part because this
      // entry caches an array; under the election's own key it would mix two shapes in one cache
      // entry.
      queryFn: async () => (await operations.election<Election>(electionId)).candidates,
    },
    // Exactly one of the two id fields is set, named by isPupil. A name of only spaces falls back
    // to the chosen person's name, and a blank subtitle or statement becomes undefined rather than
    // an empty text.
    body: (chosen: Person) => ({
      [isPupil ? 'studentId' : 'staffUserId']: chosen.id,
      displayName: name.trim() || chosen.name,
      subtitle: subtitle.trim() || undefined,
      statement: statement.trim() || undefined,
    }),
    add: sent => operations.addCandidate(electionId, sent),
    // Compares with the name as body trimmed it, not with the raw field, where a trailing space
    // would spoil the match.
    isIt: ({ displayName }, sent) => displayName === sent.displayName,
    // Body fills one of the two ids, so whichever is present tells who is standing, whatever name
    // was typed for them.
    about: ({ studentId, staffUserId }) => studentId ?? staffUserId ?? '',
    touches: touchedBy(electionId),
    done: 'On the ballot',
    failed: 'Not added',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Add a candidate"
      footer={
        <Button
          label="Add them"
          disabled={!person}
          busy={add.busy}
          onPress={() => person && add.run(person)}
        />
      }
    >
      {person ? (
        <Section>
          <Row
            icon="person"
            hue="pink"
            title={person.name}
            detail={dotted(person.detail, 'tap to choose somebody else')}
            onPress={() => setPerson(null)}
          />
        </Section>
      ) : (
        <PersonSearch
          isPupil={isPupil}
          onChoose={chosen => {
            // Choosing overwrites whatever the name field held, so an earlier person's name cannot
            // stay behind under the new person's id.
            setPerson(chosen);
            setName(chosen.name);
          }}
        />
      )}
      <Field
        label="Name on the ballot"
        hint="Copied onto the ballot, so it survives them leaving."
        maxLength={160}
        value={name}
        onChangeText={setName}
      />
      <Field
        label="Who they are"
        hint="Optional — their year group, or the subject they teach."
        placeholder="Grade 11B"
        maxLength={160}
        value={subtitle}
        onChangeText={setSubtitle}
      />
      <Field
        label="Their statement"
        hint="Optional — their own words, which make an election more than a popularity contest."
        multiline
        value={statement}
        onChangeText={setStatement}
      />
    </Sheet>
  );
}

/**
 * Both queries are declared on every render, as hooks must be, but their enabled conditions
 * exclude each other, so at most one of them fetches on its own.
 */
function PersonSearch({ isPupil, onChoose }: { isPupil: boolean; onChoose: (person: Person) => void }) {
  const { t } = useI18n();
  const [typed, setTyped] = useState('');
  const search = useDebounced(typed, 250);
  // Spaces do not count towards the two characters: " a" is too short, while "ab " passes and is
  // searched for with its space still on.
  const isLongEnough = search.trim().length >= 2;
  const pupils = useQuery({
    // Other searches for a pupil offer fewer.
    queryKey: ['students', 'search', search, OFFERED],
    queryFn: () => students.list<{ items: FoundPupil[] }>({ search, pageSize: OFFERED }),
    select: pupilsOf,
    enabled: isPupil && isLongEnough,
  });
  const staff = useQuery({
    queryKey: ['hr', 'staff', 'search', search],
    // No page size is sent, so staffOf does the narrowing. It drops people who have left or have
    // no account before it cuts to OFFERED; cutting first could leave a short list although more
    // people match.
    queryFn: () => hr.staff<{ items: StaffMember[] }>({ search }),
    select: staffOf,
    enabled: !isPupil && isLongEnough,
  });
  return (
    <>
      <SearchBar
        value={typed}
        onChangeText={setTyped}
        placeholder={isPupil ? 'Search pupils' : 'Search staff'}
      />
      {isLongEnough && (
        <Reading of={isPupil ? pupils : staff} loading={2}>
          {people =>
            people.length ? (
              <Section
                footer={people.length < OFFERED ? undefined : t('picking.onlyTheFirst', { count: OFFERED })}
              >
                {people.map(person => (
                  <Row
                    key={person.id}
                    title={person.name}
                    detail={person.detail}
                    onPress={() => onChoose(person)}
                  />
                ))}
              </Section>
            ) : (
              <Text variant="footnote" tone="secondary">
                Nobody matches.
              </Text>
            )
          }
        </Reading>
      )}
    </>
  );
}
