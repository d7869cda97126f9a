/*
 * Lists pupils in one of two ways: by class within a school year, or by a search across classes.
 * The trimmed, debounced search text is the switch: while it is empty the year leads to its
 * classes, a class is chosen and its roll is fetched; otherwise the search query runs instead.
 * Both lists share the status filter and open a pupil's record in the same way. Admitting,
 * promoting and showing a first login happen in sheets beside the screen.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { students } from '@/client/endpoints/students';
import { roomLabel } from '@/features/classes/classList';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { compareNames, fullName } from '@/ui/names';
import { Reading, type ReadingState } from '@/ui/Reading';
import { useClasses, useYears } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { isCurrentYear } from '@/ui/terms';
import { useChosen } from '@/ui/useChosen';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { AdmitSheet, FirstLoginSheet, type FirstLogin } from './AdmitSheet';
import { PromoteSheet } from './promotion/PromoteSheet';
import { STUDENT_STATUSES } from './status';
import { StudentRows } from './StudentRows';

/** The register: the pupils of a class, or whoever the typed name fits, across all classes. */
export function StudentsScreen() {
  const can = useCan();
  const mayAdmit = can('student:create', 'FULL');
  const mayPromote = can('student:manage', 'FULL');
  const [typed, setTyped] = useState('');
  // The chips that change this are shown with mayAdmit alone, so for everyone else the lists stay
  // on ACTIVE.
  const [status, setStatus] = useState('ACTIVE');
  // Waits for a pause in typing, so that a request does not go out for each letter. Trimming comes
  // last: a text of spaces alone becomes empty and leaves the class view in place.
  const search = useDebounced(typed, 250).trim();
  const admitting = useSheet();
  // Opened by AdmitSheet through onLogin, with the login that the sheet below shows.
  const firstLogin = useSheet<FirstLogin>();
  const promoting = useSheet();

  const years = useYears();
  // Falls back to the first year listed when none is current. It is undefined while the years load
  // or when there are none, and useClasses is then called without an id.
  const year = years.data?.items.find(isCurrentYear) ?? years.data?.items[0];
  const classes = useClasses(year?.id);
  const sections = classes.data ?? [];
  const [section, chooseClass] = useChosen(sections);
  // Runs with a class chosen and no search, so it never asks for pupils without a sectionId. Class
  // and status are both in the key, which keeps a separate cached list for each pair. One page of
  // 100 is fetched; the total goes on to StudentRows, whose footer compares it with what was sent.
  const roll = useQuery({
    queryKey: ['students', 'class', section?.id, status],
    queryFn: () => students.list({ sectionId: section?.id, status, page: 1, pageSize: 100 }),
    enabled: !!section && !search,
  });
  // Sends no sectionId, which is what makes the search reach across classes. Its enabled test is
  // the opposite of the one above, so the two lists are not fetched together.
  const found = useQuery({
    queryKey: ['students', 'search', search, status],
    queryFn: () => students.list({ search, status, page: 1, pageSize: 50 }),
    enabled: !!search,
  });

  const open = (id: string) => router.push(path('/students', id));
  // The roll is sorted on a copy, because sort works in place and would reorder the array held in
  // the query cache; search results keep the order they came in. The title's filter drops a
  // missing room but lets a count of 0 through, which a plain truth test would lose. The last
  // branch is reached with no search and no class: it follows the years query until a year is
  // known, then the classes query, and isEmpty always says yes so that a loaded result shows the
  // explanation.
  return (
    <>
      <Screen title="Students" shows={search ? [found] : [years, classes, roll]} gap="lg">
        <SearchBar value={typed} onChangeText={setTyped} placeholder="Find a pupil in any class" />
        {mayAdmit && <ChipPick options={STUDENT_STATUSES} value={status} onChange={setStatus} />}
        {!search && !!section && (
          <ChipPick
            accent
            options={sections.map(({ id, name, enrolledCount }) => ({
              value: id,
              label: `${name} · ${enrolledCount}`,
            }))}
            value={section.id}
            onChange={chooseClass}
          />
        )}
        {(mayAdmit || mayPromote) && (
          <ButtonPair>
            {mayPromote && (
              <Button variant="tinted" label="Promote a year group" onPress={() => promoting.open()} />
            )}
            {mayAdmit && (
              <Button variant="tinted" label="Placement" onPress={() => router.push('/students/placement')} />
            )}
          </ButtonPair>
        )}

        {search ? (
          <Reading
            of={found}
            empty={{
              icon: 'search',
              title: 'Nobody matches that',
              detail: 'Try part of a name, or the student number.',
            }}
          >
            {({ items, total }) => (
              <StudentRows
                title={`${total ?? items.length} found, across every class`}
                pupils={items}
                total={total}
                status={status}
                showsClass
                onOpen={open}
              />
            )}
          </Reading>
        ) : section ? (
          <Reading
            of={roll}
            empty={{
              icon: 'students',
              title: 'Nobody here',
              detail: 'No pupil in this class has that status.',
            }}
          >
            {({ items, total }) => (
              <StudentRows
                title={[section.name, total ?? items.length, section.roomName && roomLabel(section.roomName)]
                  .filter(part => part || part === 0)
                  .join(' · ')}
                pupils={[...items].sort((a, b) => compareNames(fullName(a), fullName(b)))}
                total={total}
                status={status}
                onOpen={open}
              />
            )}
          </Reading>
        ) : (
          <Reading
            of={(year ? classes : years) as ReadingState<unknown>}
            failed="No classes this year"
            isEmpty={() => true}
            empty={{
              icon: 'students',
              title: 'No classes this year',
              detail:
                'Pupils are listed by class. Once classes are opened and pupils enrolled, they appear here.',
            }}
          />
        )}
      </Screen>
      {mayAdmit && <Fab label="Admit" onPress={() => admitting.open()} />}
      {promoting.show((_, close) => (
        <PromoteSheet onClose={close} />
      ))}
      {admitting.show((_, close) => (
        <AdmitSheet onClose={close} onAdmitted={open} onLogin={firstLogin.open} />
      ))}
      {firstLogin.show((login, close) => (
        <FirstLoginSheet
          login={login}
          onClose={() => {
            // The login stays on screen until this sheet is closed, and the pupil's record opens
            // after that. The id comes from the login, as no other state here remembers who was
            // admitted.
            close();
            open(login.studentId);
          }}
        />
      ))}
    </>
  );
}
