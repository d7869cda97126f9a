/*
 * Lets staff find a colleague who leaves and open a sheet that hands over their work, with the
 * handovers already made listed below. The typed search is debounced and becomes part of the
 * accounts query, whose answer is narrowed to accounts still in use. Tapping a row gives its
 * account to the sheet state, which renders HandoverSheet until it is closed. The history query is
 * the same object that the sheet names as its list, so both work on one cache entry.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { View } from 'react-native';
import type { HandoverAccount, HandoverRecord } from '@/client/endpoints/handover';
import { formatDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { accountsQuery, historyQuery } from './accounts';
import { HandoverSheet } from './HandoverSheet';

/** Hands the work of a colleague who leaves to their successor. */
export function HandoverScreen() {
  const [typed, setTyped] = useState('');
  // The query follows the text once typing has paused for 250 ms, while the search bar follows
  // every keystroke. The search text is part of the query key, so each settled text has its own
  // cache entry. The empty text at the start asks for everybody.
  const accounts = useQuery(accountsQuery(useDebounced(typed, 250)));
  const history = useQuery(historyQuery);
  const handingOver = useSheet<HandoverAccount>();
  return (
    <>
      <Screen title="Hand over an account" shows={[accounts, history]}>
        <View style={{ gap: space.md }}>
          <Text variant="footnote" tone="secondary">
            When somebody leaves in the middle of the year, their successor carries on from where they
            stopped: their classes, subjects, syllabuses, marks in progress, department, clubs and
            conversations move to the new person. What the leaver already did stays recorded in their name.
          </Text>
          <SearchBar placeholder="Search staff by name or email" value={typed} onChangeText={setTyped} />
        </View>
        <Reading of={accounts} loading={8}>
          {({ items }) => {
            // Switched-off accounts are dropped here, after the search. The emptiness test must
            // use this filtered list: a search that matches two disabled accounts shows "Nobody
            // found" rather than an empty section.
            const present = items.filter(({ status }) => status !== 'DISABLED');
            return present.length ? (
              <Section
                title="Who is leaving?"
                footer="Staff accounts. Pupils are transferred out with their records instead."
              >
                <LongList items={present}>
                  {account => <LeaverRow account={account} onPress={() => handingOver.open(account)} />}
                </LongList>
              </Section>
            ) : (
              <StateView icon="person" title="Nobody found" detail="Try another name." />
            );
          }}
        </Reading>
        <Reading of={history} loading={1} inForm unread="The handovers made could not be read">
          {({ items }) => (
            <Section title="Handovers made">
              {items.length ? (
                <LongList items={items}>{made => <MadeRow {...made} />}</LongList>
              ) : (
                <Row title="None yet." />
              )}
            </Section>
          )}
        </Reading>
      </Screen>
      {handingOver.show((account, close) => (
        <HandoverSheet leaving={account} onClose={close} />
      ))}
    </>
  );
}

/**
 * An account that may not be handed over stays in the list, but gets no press handler and a second
 * line that says why. Hiding it would look as if the search had failed.
 */
function LeaverRow({ account, onPress }: { account: HandoverAccount; onPress: () => void }) {
  const { name, email, roleLabels, status, canHandOver } = account;
  const about = `${roleLabels.join(', ')} · ${email}`;
  return (
    <PersonRow
      name={name}
      photoUrl={null}
      detail={canHandOver ? about : `${about}\nYour own account, or one senior to yours`}
      pill={status === 'PENDING' && <Pill label="Not signed in yet" />}
      onPress={canHandOver ? onPress : undefined}
    />
  );
}

/**
 * Takes the fields of a record as its props, since the list spreads each record into it.
 */
function MadeRow({ from, to, effectiveOn, performedBy, reason, summary }: HandoverRecord) {
  // The summary maps a label to a count, so { Classes: 3, Clubs: 1 } reads "Classes: 3 · Clubs:
  // 1". An empty summary joins to nothing, and the row then says "Nothing to move". Counts of zero
  // are kept.
  const moved = Object.entries(summary).map(([label, count]) => `${label}: ${count}`);
  return (
    <Row
      icon="handover"
      hue="slate"
      sentences
      title={`${from.name} → ${to.name}`}
      detail={`From ${formatDate(effectiveOn)} · by ${performedBy} · ${reason}\n${moved.join(' · ') || 'Nothing to move'}`}
    />
  );
}
