/*
 * Lists guardians by search text and login filter, and runs the three sheets that follow from a
 * row: the guardian, the password just issued, and the reason for a revocation. Each sheet has its
 * own state, and one closes before the next opens. The sheets sit beside the list and hold their
 * own record, so they don't need its row to stay in the list. readAnew serves both the open
 * guardian sheet and the check on a revocation.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { guardians } from '@/client/endpoints/guardians';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { ShownOnce } from '@/ui/ShownOnce';
import { useChange } from '@/ui/useChange';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { humanise, onlyTheFirst } from '@/ui/words';
import { GuardianSheet, type GuardianRecord, type IssuedLogin } from './GuardianSheet';

/**
 * The values are strings and are turned into the query's hasLogin below: "all" sends undefined,
 * "true" sends true and "false" sends false.
 */
const FILTERS = [
  { value: 'all', label: 'Everyone' },
  { value: 'false', label: 'No login' },
  { value: 'true', label: 'Has a login' },
] as const;

interface GuardianList {
  items: GuardianRecord[];
  /**
   * Counts every match, not just the rows received. With 120 matches, items holds at most 50 while
   * the title counts 120, and onlyTheFirst gets both for the footer.
   */
  total: number;
}

/** What the school holds now of a guardian, also of one whom the list shows no more: it may be filtered by their login. */
const readAnew = async ({ id, phone }: Pick<GuardianRecord, 'id' | 'phone'>) => {
  // Searches by telephone and sends no hasLogin, so a guardian whose login has just changed isn't
  // filtered out.
  const { items } = await guardians.list<GuardianList>({ search: phone });
  // The match is by id because a number may be shared or may match several people. The result is
  // undefined when the id isn't among the items returned.
  return items.find(guardian => guardian.id === id);
};

/** The adults who stand for the pupils, and their logins. */
export function GuardiansScreen() {
  const [typed, setTyped] = useState('');
  const [login, setLogin] = useState<(typeof FILTERS)[number]['value']>('all');
  // The query key uses this delayed text, not the typed one, so a request waits for a 250 ms pause
  // instead of going out at each keystroke.
  const search = useDebounced(typed, 250);
  const list = useQuery({
    queryKey: ['guardians', search, login],
    // Empty text is sent as undefined, which means no search. Only the first page of 50 is asked
    // for, so a guardian beyond it is reached by narrowing the search.
    queryFn: () =>
      guardians.list<GuardianList>({
        search: search || undefined,
        hasLogin: login === 'all' ? undefined : login === 'true',
        page: 1,
        pageSize: 50,
      }),
  });
  // Opens with the row's record; readAnew is given so that the current one can be fetched by the
  // same id and phone.
  const looking = useSheet<GuardianRecord>(readAnew);
  const revoking = useSheet<GuardianRecord>();
  // Held here and not in GuardianSheet, because that sheet has already closed when the password is
  // to be shown.
  const password = useSheet<IssuedLogin>();
  // The phone isn't sent with the revocation. It travels along because lookUp needs it to find the
  // guardian again.
  const revoke = useChange(
    ({ id, reason }: { id: string; phone: string; reason: string }) => guardians.revokeLogin(id, reason),
    {
      touches: [['guardians']],
      done: 'Login revoked',
      about: ({ id }) => id,
      // Truthy only when the guardian is found and has no login. If they aren't found the answer
      // is undefined, so a missing record doesn't count as a revoked login.
      lookUp: async revoked => {
        const now = await readAnew(revoked);
        return now && !now.hasLogin;
      },
    },
  );

  return (
    <>
      <Screen title="Guardians" shows={[list]} gap="lg">
        <SearchBar value={typed} onChangeText={setTyped} placeholder="Name or telephone" />
        <Segmented options={FILTERS} value={login} onChange={setLogin} />
        <Reading
          of={list}
          empty={{
            icon: 'people',
            ...(search
              ? {
                  title: 'Nobody by that name',
                  detail: 'Try a surname or the telephone number the school holds.',
                }
              : { title: 'No guardians', detail: 'Guardians are created when a child is admitted.' }),
          }}
        >
          {({ items, total }) => (
            <Section title={plural(total, 'guardian')} footer={onlyTheFirst(items, total)}>
              <LongList items={items}>
                {guardian => (
                  <PersonRow
                    name={guardian.fullName}
                    photoUrl={null}
                    detail={`${guardian.phone} · ${childrenOf(guardian)}`}
                    pill={
                      <Pill
                        label={guardian.hasLogin ? 'Can sign in' : 'No login'}
                        tone={guardian.hasLogin ? 'positive' : 'neutral'}
                      />
                    }
                    onPress={() => looking.open(guardian)}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>

      {looking.show((guardian, close) => (
        <GuardianSheet
          guardian={guardian}
          onClose={close}
          onIssued={password.open}
          onRevoke={() => {
            // Closes the guardian sheet before the reason sheet opens, so the two aren't open
            // together. The guardian is still at hand from the enclosing function.
            close();
            revoking.open(guardian);
          }}
        />
      ))}
      {password.show((issued, close) => (
        <ShownOnce
          title={`${issued.name} can now sign in`}
          subtitle="Read it out or write it down now. It is stored hashed, so this is the only time anybody can see it. They change it when they first sign in."
          secrets={[{ label: 'Password', value: issued.password }]}
          done="Done"
          onClose={close}
        />
      ))}
      {revoking.show(({ id, fullName, phone }, close) => (
        <ReasonSheet
          onClose={close}
          title={`Revoke ${fullName}'s login`}
          description="The account is suspended and unlinked. What it did stays attributable; what it can do stops. The guardian and their children are untouched."
          confirmLabel="Revoke the login"
          destructive
          placeholder="The child has left the school"
          onConfirm={reason => revoke.send({ id, phone, reason })}
        />
      ))}
    </>
  );
}

/**
 * Defined below the component that uses it, which works because it is called only while rendering,
 * after the module has loaded.
 */
const childrenOf = ({ children }: GuardianRecord) =>
  children.length
    ? children.map(({ name, relationship }) => `${name} (${humanise(relationship)})`).join(', ')
    : 'no children linked';
