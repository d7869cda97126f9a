/*
 * Shows the alumni register with its figures, and a second tab for gifts. What is typed and the
 * chosen year make up the register query; its answer feeds the figures, the banner, the list of
 * people and the sheet of a single person. The sheets for adding, importing and recording a gift
 * stand outside the tabs, so they can be opened from either.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Fab } from '@/ui/Fab';
import { Screen } from '@/ui/Screen';
import { Segmented } from '@/ui/Segmented';
import { Stat, StatRow } from '@/ui/Stat';
import { Text } from '@/ui/Text';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { AddAlumnusSheet } from './AddAlumnusSheet';
import { AlumnusSheet } from './AlumnusSheet';
import { givingQuery, registerQuery, type Register } from './alumnus';
import { GiftSheet } from './GiftSheet';
import { GivingList } from './GivingList';
import { ImportYearSheet } from './ImportYearSheet';
import { PeopleList } from './PeopleList';

type Tab = 'people' | 'giving';

/** The office that keeps in touch with those who have left. */
export function AlumniScreen() {
  // Also decides which query is handed to Screen and whether the giving query runs.
  const [tab, setTab] = useState<Tab>('people');
  // The field shows this raw text at once, while the query waits for the debounced one below.
  const [typed, setTyped] = useState('');
  // Trimmed before the delay, so a space typed at the end does not start another search.
  const search = useDebounced(typed.trim());
  // Empty means that no leaving year is picked.
  const [year, setYear] = useState('');
  // While another search is read the page stays as it is: the field would move under the thumb.
  const register = useQuery({ ...registerQuery(search, year), placeholderData: keepPreviousData });
  // Not read until the giving tab is opened for the first time, since the people tab has no use
  // for it.
  const giving = useQuery({ ...givingQuery, enabled: tab === 'giving' });
  const adding = useSheet();
  const importing = useSheet();
  const thanking = useSheet();
  // Carries the id of the person tapped, not the record itself.
  const looking = useSheet<string>();
  // Holds those whom the current search and year let through, and is empty before the first
  // answer. The banner below judges by this list alone: it needs at least one person in it and
  // none who has consented, so an empty list does not bring it up.
  const people = register.data?.items ?? [];

  return (
    <>
      <Screen title="Alumni" shows={[tab === 'people' ? register : giving]} gap="lg">
        <Text variant="footnote" tone="secondary">
          Who has been through the school, what they are doing, and who said we may write to them.
        </Text>
        <Figures register={register.data} />
        <ButtonPair>
          <Button compact variant="tinted" icon="download" label="Bring in a year" onPress={importing.open} />
          <Button compact variant="tinted" icon="heart" label="Record a gift" onPress={thanking.open} />
        </ButtonPair>
        {people.length > 0 && !people.some(({ consentToContact }) => consentToContact) && (
          <Banner
            tone="caution"
            title="Nobody may be contacted yet"
            detail="Ask before you write; the flag exists so that the answer is recorded rather than assumed."
          />
        )}
        <Segmented
          options={[
            { value: 'people', label: 'People' },
            { value: 'giving', label: 'Giving' },
          ]}
          value={tab}
          onChange={setTab}
        />
        {tab === 'people' ? (
          <PeopleList
            register={register}
            typed={typed}
            onType={setTyped}
            year={year}
            onYear={setYear}
            onOpen={looking.open}
          />
        ) : (
          <GivingList giving={giving} />
        )}
      </Screen>
      <Fab label="Add someone" onPress={adding.open} />
      {adding.show((_, close) => (
        <AddAlumnusSheet onClose={close} />
      ))}
      {importing.show((_, close) => (
        <ImportYearSheet onClose={close} />
      ))}
      {thanking.show((_, close) => (
        <GiftSheet onClose={close} />
      ))}
      {looking.show((id, close) => {
        // Looked up on each render, so an open sheet follows the list when the register is read
        // again.
        const person = people.find(listed => listed.id === id);
        // Once the person has dropped out of the list, for example through another search, there
        // is no record left to show.
        return person && <AlumnusSheet person={person} onClose={close} />;
      })}
    </>
  );
}

/**
 * Counts come from the same answer as the list, so they follow the search and the year as far as
 * that answer does.
 */
function Figures({ register }: { register?: Register }) {
  // Before the first answer both are undefined, and so are the values handed to the figures: an
  // unknown count is not passed as 0. The leaving years are the keys of byYear, so keys 2022 and
  // 2023 give 2.
  const { items, byYear } = register ?? {};
  return (
    <>
      <StatRow>
        <Stat icon="school" hue="violet" label="On the register" value={items?.length} />
        <Stat
          icon="mail"
          hue="green"
          label="May be contacted"
          value={items?.filter(({ consentToContact }) => consentToContact).length}
        />
      </StatRow>
      <StatRow>
        <Stat
          icon="star"
          hue="amber"
          label="Willing to mentor"
          value={items?.filter(({ willingToMentor }) => willingToMentor).length}
        />
        <Stat icon="calendar" hue="blue" label="Leaving years" value={byYear && Object.keys(byYear).length} />
      </StatRow>
    </>
  );
}
