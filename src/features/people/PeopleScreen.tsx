/*
 * Lists the accounts that match a search and two filters, and opens the sheets for looking at
 * somebody and for adding them. Typed text reaches the query through a debounce, while the chips
 * change its key at once. Each sheet has its own useSheet state beside the list: the one for
 * adding closes itself and passes its result to invited, which then shows the link sheet. The
 * roles query serves the role chips as well as the pickers inside the sheets.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import { people } from '@/client/endpoints/people';
import { useCan } from '@/shell/access';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { choicesOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { space } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { onlyTheFirst } from '@/ui/words';
import {
  ACCOUNT_STATUSES,
  readAccount,
  rolesOf,
  signInName,
  standingOf,
  type PersonAccount,
  type RoleOption,
} from './accounts';
import { AddPersonSheet, InvitedSheet, type Invited } from './AddPersonSheet';
import { PersonSheet } from './PersonSheet';

/** Everybody who can sign in to the school, and what they may do. */
export function PeopleScreen() {
  const can = useCan();
  // Decides on the button for adding and, together with the right to update, on whether the roles
  // are asked for.
  const mayAdd = can('user:create', 'FULL');
  // What the box shows. The query uses the debounced copy in search, so quick typing doesn't send
  // a request for each letter.
  const [typed, setTyped] = useState('');
  // An empty text stands for no filter, here and in role. It is the value of the "Any status" and
  // "Every role" chips.
  const [status, setStatus] = useState('');
  const [role, setRole] = useState('');
  const search = useDebounced(typed, 250);

  // Each mix of filters has its own cache entry. The key begins with 'people', the prefix that the
  // sheets name in touches, so a change made there concerns this list whatever its filters are.
  const list = useQuery({
    queryKey: ['people', 'list', { search, role, status }],
    // Only the first fifty are asked for. With 120 matches, the title counts 120 from total while
    // items holds 50, and the footer is given both.
    queryFn: () =>
      people.list<{ items: PersonAccount[]; total: number }>({ search, role, status, page: 1, pageSize: 50 }),
  });
  // Without either right this stays idle and has no data, so the row of role chips is left out.
  const roles = useQuery({
    queryKey: ['people', 'roles'],
    queryFn: () => people.roles<{ items: RoleOption[] }>(),
    enabled: mayAdd || can('user:update', 'FULL'),
  });
  // Gets readAccount as a way to look up the account again by its id, since the row that was
  // pressed may be older than what the school holds.
  const viewing = useSheet<PersonAccount>(readAccount);
  const adding = useSheet();
  // Kept here and not in AddPersonSheet, which calls its onClose before it passes on the result.
  const invited = useSheet<Invited>();
  // Looks at typed and not at search, so the words for an empty list follow the box without
  // waiting for the debounce.
  const isNarrowed = !!(typed || role || status);

  return (
    <>
      <Screen title="People" shows={[list, roles]}>
        <View style={{ gap: space.md }}>
          <SearchBar placeholder="Name, email or phone" value={typed} onChangeText={setTyped} />
          <ChipPick
            options={[{ value: '', label: 'Any status' }, ...choicesOf(ACCOUNT_STATUSES)]}
            value={status}
            onChange={setStatus}
          />
          {!!roles.data?.items.length && (
            <ChipPick
              options={[
                { value: '', label: 'Every role' },
                ...roles.data.items.map(option => ({ value: option.role, label: option.label })),
              ]}
              value={role}
              onChange={setRole}
            />
          )}
        </View>
        <Reading
          of={list}
          loading={8}
          empty={{
            icon: 'people',
            title: 'Nobody here',
            detail: isNarrowed
              ? 'Nothing matches those filters.'
              : 'Add the first person and they are emailed an invitation.',
          }}
        >
          {({ items, total }) => (
            <Section title={plural(total, 'person', 'people')} footer={onlyTheFirst(items, total)}>
              <LongList items={items}>
                {person => (
                  <PersonRow
                    name={person.fullName}
                    photoUrl={person.avatarUrl ?? null}
                    detail={`${signInName(person)} · ${rolesOf(person)}`}
                    action={<Pill {...standingOf(person)} />}
                    onPress={() => viewing.open(person)}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>
      {mayAdd && <Fab label="Add someone" onPress={adding.open} />}

      {viewing.show((person, close) => (
        <PersonSheet person={person} options={roles} onClose={close} />
      ))}
      {adding.show((_, close) => (
        <AddPersonSheet options={roles} onClose={close} onInvited={invited.open} />
      ))}
      {invited.show((answer, close) => (
        <InvitedSheet {...answer} onClose={close} />
      ))}
    </>
  );
}
