/*
 * Finds an account by what is typed, resets its password in one sheet and shows the new one in
 * another. The search text feeds the query once it is long enough; tapping a result opens the
 * reset sheet with that account. When the reset succeeds, that sheet closes itself and passes the
 * issued password on to the second, which is the only place here that displays it.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { people } from '@/client/endpoints/people';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { ShownOnce } from '@/ui/ShownOnce';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { ResetSheet, type IssuedPassword, type ResettableAccount } from './ResetSheet';

const SHORTEST_SEARCH = 2;

/** Gives a new password to somebody who stands at the desk without theirs. */
export function PasswordDeskScreen() {
  const [typed, setTyped] = useState('');
  // Everything below goes by this settled text and not by what is in the field, so a request does
  // not go out for each letter. Trimming comes first: "a " counts as one character and starts no
  // search.
  const search = useDebounced(typed.trim());
  const found = useQuery({
    queryKey: ['password-desk', search],
    // The search text is also part of the key, so each search has its own cached answer and one
    // for an earlier text is not taken for the present one.
    queryFn: () => people.resettable<{ items: ResettableAccount[] }>(search),
    enabled: search.length >= SHORTEST_SEARCH,
  });
  const resetting = useSheet<ResettableAccount>();
  // Separate from the reset sheet because the password must outlast it: ResetSheet calls its
  // onClose first and only then onIssued, which opens this one.
  const issued = useSheet<IssuedPassword>();

  return (
    <>
      <Screen title="Password desk" shows={[found]}>
        <Text tone="secondary">
          Somebody has forgotten their password. Find them, check who they are, and give them a new one.
        </Text>
        <SearchBar
          autoFocus
          placeholder="A name, student number, email or phone"
          value={typed}
          onChangeText={setTyped}
        />
        {search.length < SHORTEST_SEARCH ? (
          <StateView
            icon="key"
            title="Who is at the desk?"
            detail="Type at least two letters of a name, or a student number, email or phone number."
          />
        ) : (
          <Reading
            of={found}
            empty={{
              icon: 'search',
              title: 'Nobody you can reset',
              detail:
                'A department head, the deputy or another office holder goes to the principal or the school owner.',
            }}
          >
            {({ items }) => (
              <Section>
                {items.map(account => (
                  <PersonRow
                    key={account.id}
                    name={account.name}
                    detail={[account.signsInWith, ...account.roles.map(({ label }) => label)].join(' · ')}
                    pill={standingOf(account)}
                    onPress={() => resetting.open(account)}
                  />
                ))}
              </Section>
            )}
          </Reading>
        )}
      </Screen>

      {resetting.show((account, close) => (
        <ResetSheet account={account} onClose={close} onIssued={issued.open} />
      ))}
      {issued.show(({ signsInWith, password }, close) => (
        <ShownOnce
          title="Write this down now"
          subtitle="Shown once. It cannot be looked up afterwards. If it is lost, reset it again from here."
          secrets={[
            { label: 'They sign in with', value: signsInWith },
            { label: 'Password', value: password },
          ]}
          copied={password}
          done="Done"
          onClose={close}
        >
          <Text variant="footnote" tone="secondary">
            They will be asked to choose their own the first time they sign in. The old password no longer
            works, and they have been signed out on every device.
          </Text>
        </ShownOnce>
      ))}
    </>
  );
}

/**
 * The lockout is tested first, so an account that is both locked out and not active shows only
 * "Locked out". An active account without a lockout gets no pill, and any other status is shown in
 * lower case.
 */
function standingOf({ lockedOut, status }: ResettableAccount) {
  if (lockedOut) return <Pill label="Locked out" tone="caution" />;
  return status === 'ACTIVE' ? undefined : <Pill label={status.toLowerCase()} tone="critical" />;
}
