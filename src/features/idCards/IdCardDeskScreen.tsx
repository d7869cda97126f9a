/*
 * Runs the office's work on ID cards: it shows counts per step, waiting applications and a list
 * that can be filtered and searched, and passes ticked cards on to `useCardDesk` for action.
 * Audience, filter and the delayed search text together form the key of the list query, so
 * changing one of them reads another list. Ticks are kept apart from the lists and can gather
 * cards from several searches, while switching the audience or picking a filter chip clears them.
 * What may be changed depends on two permissions, one for handling cards and one for designs.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { idCards, type IdCardAudience, type IdCardSummary } from '@/client/endpoints/idCards';
import { ID_CARD_STATUS_LABELS } from '@/schemas';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { PersonRow } from '@/ui/PersonRow';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { Stat, StatRow } from '@/ui/Stat';
import { TickBar } from '@/ui/TickBar';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { dotted, onlyTheFirstOf, sentences } from '@/ui/words';
import { ApplicationsQueue, waitingQuery } from './ApplicationsQueue';
import { CARD_LISTS } from './asSeen';
import { PickupPlaceSheet } from './PickupPlaceSheet';
import { AT_MOST, useCardDesk } from './useCardDesk';
import { AUDIENCES, STATUS_TONES } from './words';

/**
 * The chips appear in this order, and `Filter` is derived from the values, so a new entry extends
 * both. Every value but ALL is sent to the server as the status, even NO_PHOTO, which asks about
 * the photo and not about a step.
 */
const FILTERS = [
  { value: 'ALL', label: 'All' },
  { value: 'PENDING', label: 'Not printed' },
  { value: 'REPLACEMENT', label: 'Lost, to reprint' },
  { value: 'PRINTED', label: 'Printed' },
  { value: 'READY', label: 'Ready' },
  { value: 'DELIVERED', label: 'Delivered' },
  { value: 'NO_PHOTO', label: 'No photo' },
  { value: 'LOST', label: 'Lost cards' },
] as const;
type Filter = (typeof FILTERS)[number]['value'];

/** The office's desk for ID cards: what is to be printed, handed out and replaced. */
export function IdCardDeskScreen() {
  const can = useCan();
  const canUpdate = can('id_card:update');
  const canDesign = can('id_card:manage');
  const [audience, setAudience] = useState<IdCardAudience>('STUDENT');
  const [filter, setFilter] = useState<Filter>('ALL');
  const [typed, setTyped] = useState('');
  // The list is asked for after typing has paused for 250 ms, not at each letter. Trimming comes
  // last, so "Abel" and "Abel " share one key and cause no second request.
  const search = useDebounced(typed, 250).trim();
  const ticks = useTicks();
  // The desk gets the same `ticks` object as the rows below, so its actions and the footer's count
  // speak of the same cards.
  const { desk, sheets } = useCardDesk(audience, ticks);
  const placing = useSheet<IdCardSummary>(idCards.summary);

  const summary = useQuery({ queryKey: ['id-cards', 'summary'], queryFn: idCards.summary });
  // The key must begin with `CARD_LISTS`, because `asSeen` finds the cached lists by that prefix.
  // Each combination, for instance STUDENT, READY and "sara", has its own entry.
  const list = useQuery({
    queryKey: [...CARD_LISTS, audience, filter, search],
    // ALL means no restriction, so it is sent as undefined. `AT_MOST` caps the page here and is
    // used again for the note under the list, and the two have to agree for that note to be right.
    queryFn: () =>
      idCards.list({
        audience,
        status: filter === 'ALL' ? undefined : filter,
        q: search,
        pageSize: AT_MOST,
      }),
    // What was ticked in one search is compared with it, however long the next ones take.
    gcTime: Infinity,
  });
  const applications = useQuery(waitingQuery);
  // Undefined until the summary has been read; the figures and the lost-card banner are left out
  // until then.
  const counts = summary.data?.[audience];

  // "Select all" appears once something is ticked and the list still holds a card that is not, so
  // it is gone when every card shown is ticked. Rows cannot be ticked under the LOST filter. A row
  // says that it replaces a lost card only when it is not itself the lost one.
  return (
    <>
      <Screen
        title="ID cards"
        shows={[summary, list, applications]}
        gap="lg"
        footer={
          ticks.ids.length > 0 && (
            <TickBar>
              <Button label={`${ticks.ids.length} selected: choose action`} onPress={desk.chooseAction} />
              <Button compact variant="plain" label="Clear" onPress={ticks.clear} />
            </TickBar>
          )
        }
      >
        <ApplicationsQueue canDecide={canUpdate} />
        <Segmented
          options={AUDIENCES}
          value={audience}
          onChange={next => {
            // The desk acts on one audience at a time, so ticks from the other must not be carried
            // along. The filter returns to ALL, while the search text stays.
            setAudience(next);
            setFilter('ALL');
            ticks.clear();
          }}
        />
        {counts && (
          <StatRow>
            <Stat
              label="Not printed"
              icon="print"
              value={counts.PENDING}
              tone={counts.PENDING > 0 ? 'caution' : 'neutral'}
              onPress={() => setFilter('PENDING')}
            />
            <Stat
              label="Ready"
              icon="check"
              value={counts.READY}
              tone="positive"
              onPress={() => setFilter('READY')}
            />
            <Stat
              label="Delivered"
              icon="idCard"
              value={counts.DELIVERED}
              onPress={() => setFilter('DELIVERED')}
            />
          </StatRow>
        )}
        {!!counts && counts.REPLACEMENT > 0 && (
          <Banner
            tone="critical"
            title={`${plural(counts.REPLACEMENT, 'lost card')} to reprint`}
            action={{ label: 'Show', onPress: () => setFilter('REPLACEMENT') }}
          />
        )}
        <SearchBar value={typed} onChangeText={setTyped} placeholder="Search by name or number" />
        <ChipPick
          options={FILTERS}
          value={filter}
          onChange={chosen => {
            // Clears the ticks, which a new search does not: three cards ticked under "Abel" and
            // two under "Sara" make "5 selected", but picking another chip starts again from none.
            setFilter(chosen);
            ticks.clear();
          }}
        />
        {(canUpdate || canDesign) && (
          <Section>
            {canUpdate && (
              <Row
                icon="location"
                hue="slate"
                title="Collection point"
                detail={summary.data?.pickupPlace || 'Where ready cards are collected'}
                onPress={() => placing.open(summary.data ?? {})}
              />
            )}
            {canDesign && (
              <Row
                icon="idCard"
                hue="violet"
                title="Card designs"
                detail="How your school’s cards look"
                onPress={() => router.push('/id-cards/designs')}
              />
            )}
          </Section>
        )}

        <Reading
          of={list}
          strict
          empty={{ icon: 'idCard', title: 'Nothing here', detail: 'Try another step or clear the search.' }}
        >
          {({ items }) => (
            <Section
              // A class of sixty is printed together.
              action={
                ticks.ids.length && items.some(({ id }) => !ticks.has(id))
                  ? {
                      label: `Select all ${items.length}`,
                      // Adds the ids of all the cards in this list. The number in the label counts
                      // the whole list, including cards ticked already: with 60 shown and 2 ticked
                      // it says 60.
                      onPress: () => ticks.add(items.map(({ id }) => id)),
                    }
                  : undefined
              }
              footer={sentences(
                onlyTheFirstOf(items, AT_MOST),
                !ticks.ids.length && 'Tap a card to see it. Press and hold to pick several.',
              )}
            >
              <LongList items={items}>
                {row => (
                  <PersonRow
                    name={row.name}
                    detail={dotted(
                      row.number,
                      row.detail,
                      !row.hasPhoto && 'No photo',
                      row.replacement === 'LOST' && row.status !== 'LOST' && 'Replaces a lost card',
                    )}
                    pill={<Pill label={ID_CARD_STATUS_LABELS[row.status]} tone={STATUS_TONES[row.status]} />}
                    {...ticks.row(row.id, () => desk.show(row), { canTick: filter !== 'LOST' })}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>

      {sheets}
      {placing.show(({ pickupPlace }, close) => (
        <PickupPlaceSheet place={pickupPlace ?? ''} onClose={close} />
      ))}
    </>
  );
}
