/*
 * Runs the actions on ID cards: making a PDF, moving cards to another status and recording one as
 * lost. The caller gets two ways to open a sheet and the element that renders both sheets. A card
 * or a set of ticked ids is read afresh through its sheet's reader, then the buttons in the sheet
 * start one of three changes. The status and loss changes close their sheet once done, while
 * making a PDF leaves it open. The ticks belong to the caller, and this code removes ids from them
 * as cards are dealt with.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import type { Query } from '@/client/adapter';
import { idCards, type IdCardAudience, type IdCardRow, type IdCardStep } from '@/client/endpoints/idCards';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { plural } from '@/ui/numbers';
import { Segmented } from '@/ui/Segmented';
import { Sheet } from '@/ui/Sheet';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import type { useTicks } from '@/ui/useTicks';
import { asSeen } from './asSeen';
import type { CardPaper } from './cardPaper';
import { CardSheet, STEPS } from './CardSheet';
import { drawAll, shareCardsPdf } from './printing';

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
export const AT_MOST = 200;

/** Whether all of these cards are among the `filters`, however many others are: a school delivers hundreds. */
async function areAll(ids: readonly string[], filters: Query): Promise<boolean> {
  // Ids are struck off as pages bring them, so the search can stop at the first page that
  // completes the set. With 450 matching cards the pages hold 200, 200 and 50, and the short third
  // page ends the loop even if some ids were never found. With exactly 200, a second, empty page
  // is needed to know that there are no more.
  const sought = new Set(ids);
  for (let page = 1; ; page++) {
    const { items } = await idCards.list({ ...filters, page, pageSize: AT_MOST });
    for (const { id } of items) sought.delete(id);
    if (!sought.size || items.length < AT_MOST) return !sought.size;
  }
}

const touches = [['id-cards']];

/** The desk at which cards are printed, handed out and recorded as lost, and the sheets that it opens. */
export function useCardDesk(audience: IdCardAudience, ticks: ReturnType<typeof useTicks>) {
  const canUpdate = useCan()('id_card:update');
  const toast = useToast();
  const cache = useQueryClient();
  // Both sheets share this choice, but only the one for ticked cards lets it be changed. A PDF of
  // a single card therefore uses the paper last picked there, or A4 sheets to begin with.
  const [paper, setPaper] = useState<CardPaper>('sheet');
  // The card's number narrows the list and its id picks the exact card, as a search may bring
  // others too. The result is undefined when the card is not among them.
  const readCard = async ({ id, number }: IdCardRow) =>
    (await idCards.list({ audience, q: number })).items.find(card => card.id === id);
  const looking = useSheet<IdCardRow>(readCard);
  const acting = useSheet<readonly string[]>(async ids => {
    // If a, b and c are ticked and only a and c are left, b loses its tick and the sheet works on
    // a and c.
    const left = await asSeen(cache, ids);
    // What a colleague has printed or handed out meanwhile is not printed, told of or marked again.
    ticks.remove(ids.filter(id => !left.includes(id)));
    return left.length ? left : undefined;
  });

  const share = useChange(async (ids: readonly string[]) => shareCardsPdf(await drawAll(ids), paper), {
    failed: 'Could not make the PDF',
    // There is no place to tell of when the sharing was cancelled, so nothing is said then.
    onDone: place => place && toast.info('Saved', place),
  });
  const move = useChange(
    ({ ids, status }: { ids: readonly string[]; status: IdCardStep; close: () => void }) =>
      idCards.setStatus(ids, status),
    {
      touches,
      // The next card is handed out while the answer about this one is on its way.
      about: ({ ids, status }) => `${status} ${ids.join()}`,
      // The list can confirm the new status but not how many people were told, so notified is 0
      // and the message leaves that sentence out.
      lookUp: async ({ ids, status }) =>
        (await areAll(ids, { audience, status })) && { updated: ids.length, notified: 0 },
      done: ({ updated, notified }, { status }) => [
        `${plural(updated, 'card')} ${DONE[status]}`,
        status === 'READY' && notified > 0 ? `${notified} told where to collect them.` : undefined,
      ],
      failed: 'Could not change them',
      onDone: (_, { ids, close }) => {
        // Cards that have been moved lose their ticks, so the next action does not take them
        // again.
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

  return {
    desk: {
      /** Shows one card and what comes next for it. */
      show: looking.open,
      /** Asks what to do with those that are ticked. */
      chooseAction: () => acting.open(ticks.ids),
    },
    sheets: (
      <>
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
      </>
    ),
  };
}
