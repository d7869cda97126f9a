import { useQuery, useQueryClient } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import type { Query } from '@/client/adapter';
import {
  idCards,
  type IdCardAudience,
  type IdCardRow,
  type IdCardStep,
  type IdCardSummary,
} from '@/client/endpoints/idCards';
import { ID_CARD_STATUS_LABELS } from '@/schemas';
import { useCan } from '@/shell/access';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { Field } from '@/ui/Field';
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
import { Sheet } from '@/ui/Sheet';
import { Stat, StatRow } from '@/ui/Stat';
import { TickBar } from '@/ui/TickBar';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { useDebounced } from '@/ui/useDebounced';
import { useSheet } from '@/ui/useSheet';
import { useTicks } from '@/ui/useTicks';
import { dotted, onlyTheFirstOf, sentences } from '@/ui/words';
import { ApplicationsQueue, waitingQuery } from './ApplicationsQueue';
import { asSeen, CARD_LISTS } from './asSeen';
import type { CardPaper } from './cardPaper';
import { CardSheet, STEPS } from './CardSheet';
import { drawAll, shareCardsPdf } from './printing';
import { AUDIENCES, STATUS_TONES } from './words';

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

const PAPERS = [
  { value: 'sheet', label: 'A4 sheets' },
  { value: 'card', label: 'Card printer' },
] as const;

const DONE = {
  PENDING: 'marked not printed',
  PRINTED: 'marked printed',
  READY: 'marked ready',
  DELIVERED: 'marked delivered',
};

/** The list is one page. */
const AT_MOST = 200;

/** Whether all of these cards are among the `filters`, however many others are: a school delivers hundreds. */
async function areAll(ids: readonly string[], filters: Query): Promise<boolean> {
  const sought = new Set(ids);
  for (let page = 1; ; page++) {
    const { items } = await idCards.list({ ...filters, page, pageSize: AT_MOST });
    for (const { id } of items) sought.delete(id);
    if (!sought.size || items.length < AT_MOST) return !sought.size;
  }
}

const touches = [['id-cards']];

/** The office's desk for ID cards: what is to be printed, handed out and replaced. */
export function IdCardDeskScreen() {
  const can = useCan();
  const canUpdate = can('id_card:update');
  const canDesign = can('id_card:manage');
  const toast = useToast();
  const cache = useQueryClient();
  const [audience, setAudience] = useState<IdCardAudience>('STUDENT');
  const [filter, setFilter] = useState<Filter>('ALL');
  const [typed, setTyped] = useState('');
  const search = useDebounced(typed, 250).trim();
  const [paper, setPaper] = useState<CardPaper>('sheet');
  const ticks = useTicks();
  const readCard = async ({ id, number }: IdCardRow) =>
    (await idCards.list({ audience, q: number })).items.find(card => card.id === id);
  const looking = useSheet<IdCardRow>(readCard);
  const placing = useSheet<IdCardSummary>(idCards.summary);

  const summary = useQuery({ queryKey: ['id-cards', 'summary'], queryFn: idCards.summary });
  const list = useQuery({
    queryKey: [...CARD_LISTS, audience, filter, search],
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
  const acting = useSheet<readonly string[]>(async ids => {
    const left = await asSeen(cache, ids);
    // What a colleague has printed or handed out meanwhile is not printed, told of or marked again.
    ticks.remove(ids.filter(id => !left.includes(id)));
    return left.length ? left : undefined;
  });
  const applications = useQuery(waitingQuery);
  const counts = summary.data?.[audience];

  const share = useChange(async (ids: readonly string[]) => shareCardsPdf(await drawAll(ids), paper), {
    failed: 'Could not make the PDF',
    onDone: place => place && toast.info('Saved', place),
  });
  const move = useChange(
    ({ ids, status }: { ids: readonly string[]; status: IdCardStep; close: () => void }) =>
      idCards.setStatus(ids, status),
    {
      touches,
      // The next card is handed out while the answer about this one is on its way.
      about: ({ ids, status }) => `${status} ${ids.join()}`,
      lookUp: async ({ ids, status }) =>
        (await areAll(ids, { audience, status })) ? { updated: ids.length, notified: 0 } : undefined,
      done: ({ updated, notified }, { status }) => [
        `${plural(updated, 'card')} ${DONE[status]}`,
        status === 'READY' && notified > 0 ? `${notified} told where to collect them.` : undefined,
      ],
      failed: 'Could not change them',
      onDone: (_, { ids, close }) => {
        ticks.remove(ids);
        close();
      },
    },
  );
  const lose = useChange(({ card }: { card: IdCardRow; close: () => void }) => idCards.markLost(card.id), {
    touches,
    about: ({ card }) => card.id,
    lookUp: async ({ card }) => (await readCard(card))?.status === 'LOST',
    done: ['Recorded as lost', 'A replacement is waiting to be printed.'],
    failed: 'Could not record it',
    onDone: (_, { close }) => close(),
  });

  return (
    <>
      <Screen
        title="ID cards"
        shows={[summary, list, applications]}
        gap="lg"
        footer={
          ticks.ids.length > 0 && (
            <TickBar>
              <Button
                label={`${ticks.ids.length} selected: choose action`}
                onPress={() => acting.open(ticks.ids)}
              />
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
                    {...ticks.row(row.id, () => looking.open(row), { canTick: filter !== 'LOST' })}
                  />
                )}
              </LongList>
            </Section>
          )}
        </Reading>
      </Screen>

      {acting.show((ids, close) => (
        <Sheet onClose={close} title={plural(ids.length, 'card')}>
          <Segmented options={PAPERS} value={paper} onChange={setPaper} />
          <Button label="Save as PDF" icon="download" busy={share.busy} onPress={() => share.run(ids)} />
          {canUpdate &&
            STEPS.map(({ status, label }) => (
              <Button
                key={status}
                variant="tinted"
                label={label}
                busy={move.isBusyWith(`${status} ${ids.join()}`)}
                onPress={() => move.run({ ids, status, close })}
              />
            ))}
        </Sheet>
      ))}
      {looking.show((row, close) => (
        <CardSheet
          row={row}
          onClose={close}
          canUpdate={canUpdate}
          isSharing={share.busy}
          isMovingTo={status => move.isBusyWith(`${status} ${row.id}`)}
          isLosing={lose.isBusyWith(row.id)}
          onShare={() => share.run([row.id])}
          onMove={status => move.run({ ids: [row.id], status, close })}
          onLost={() => lose.run({ card: row, close })}
        />
      ))}
      {placing.show(({ pickupPlace }, close) => (
        <PickupPlaceSheet place={pickupPlace ?? ''} onClose={close} />
      ))}
    </>
  );
}

function PickupPlaceSheet({ place, onClose }: { place: string; onClose: () => void }) {
  const [typed, setTyped] = useState(place);
  const save = useChange(() => idCards.savePickupPlace(typed.trim()), {
    touches,
    done: ['Saved', 'Ready notices now name this place.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Where cards are collected"
      subtitle="Named in the notice a holder gets when their card is ready: “Please pick it up at …”."
      footer={<Button label="Save" disabled={typed.trim().length < 2} busy={save.busy} onPress={save.run} />}
    >
      <Field
        aria-label="Collection point"
        placeholder="the registrar's office, ground floor"
        maxLength={160}
        value={typed}
        onChangeText={setTyped}
      />
    </Sheet>
  );
}
