/*
 * Lists the loans of one tab, with a search, and takes ticked loans back in batches. The search
 * text lives in the list, while the ticks come from the screen above, because the rows set them
 * and the bar in that screen's footer reads them. A tap goes out through onOpen to the sheet for
 * one loan; a batch goes through returnAll. Both changes name 'library' as the key they touch,
 * which also covers the desk's figures.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { library } from '@/client/endpoints/library';
import { firstRefused, forMany, type BatchOutcome } from '@/ui/batch';
import { Button } from '@/ui/Button';
import { onceEach } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { TickBar } from '@/ui/TickBar';
import { useChange } from '@/ui/useChange';
import type { useTicks } from '@/ui/useTicks';
import { dueLine } from './labels';
import { findLoans, loansQuery, loanStatus, readLoans, type DeskLoan, type LoanTab } from './loan';

type Ticks = ReturnType<typeof useTicks>;

/** The school takes no more back at once. What is left over stays ticked for the next press. */
const MOST = 50;

type LoanListProps = {
  tab: LoanTab;
  ticks: Ticks;
  /** Only for those who may take books back. */
  onOpen?: (loan: DeskLoan) => void;
  mayAge: boolean;
};

/** The books that are out, or late. A search looks through both, for who brings a book back knows only its number. */
export function LoanList({ tab, ticks, onOpen, mayAge }: LoanListProps) {
  const [typed, setTyped] = useState('');
  // Spaces alone are no search: they neither narrow the list nor send for the other one.
  const isSearch = typed.trim() !== '';
  const loans = useQuery(loansQuery(tab));
  // The tab that is not shown, wanted only while searching: from 'loans' it is 'overdue', and the
  // other way round.
  const others = useQuery({ ...loansQuery(tab === 'loans' ? 'overdue' : 'loans'), enabled: isSearch });
  const age = useChange(() => library.refreshOverdue<{ updated: number }>(), {
    touches: [['library']],
    done: ({ updated }) => (updated ? `${plural(updated, 'loan')} aged.` : 'Nothing is overdue.'),
    failed: 'Not aged',
  });

  return (
    <>
      {tab === 'overdue' && mayAge && (
        <Button variant="outline" icon="refresh" label="Age the loans" busy={age.busy} onPress={age.run} />
      )}
      <SearchBar value={typed} onChangeText={setTyped} placeholder="Number, title or borrower" />
      <Reading
        of={loans}
        strict
        isEmpty={({ items }) => !isSearch && !items.length}
        empty={{ icon: 'check', title: tab === 'overdue' ? 'Nothing is late' : 'Nothing is out' }}
      >
        {({ items }) => {
          // A late book may stand in both lists.
          const shown = isSearch
            ? findLoans(onceEach([...items, ...(others.data?.items ?? [])]), typed)
            : items;
          // Reached by a search, since an empty tab without one is caught by isEmpty above. The
          // inner Reading follows the other list, so that nobody is told the book isn't out before
          // that list has been read too.
          if (!shown.length) {
            return (
              <Reading of={others}>{() => <StateView icon="book" title="No such book is out" />}</Reading>
            );
          }
          // Once the one that was looked for is open, the next number can be typed.
          const open =
            onOpen &&
            ((loan: DeskLoan) => {
              // With one match the search has done its work; with several the text stays, so that
              // another of them can be opened from the same result.
              if (shown.length === 1) setTyped('');
              onOpen(loan);
            });
          return (
            <Section
              footer={
                onOpen &&
                'Tap to take one back or renew it; press and hold to tick several and take them back together.'
              }
            >
              <LongList items={shown}>{loan => <LoanRow loan={loan} ticks={ticks} onOpen={open} />}</LongList>
            </Section>
          );
        }}
      </Reading>
    </>
  );
}

type LoanRowProps = { loan: DeskLoan; ticks: Ticks; onOpen?: (loan: DeskLoan) => void };

function LoanRow({ loan, ticks, onOpen }: LoanRowProps) {
  const { id, copy, student, dueOn, status } = loan;
  const isTicked = ticks.has(id);
  // A tick outranks lateness in the colour, so a ticked overdue loan is green and not rose.
  // Without onOpen the row gets no handlers from ticks.row, so it can be neither opened nor
  // ticked.
  return (
    <Row
      icon={isTicked ? 'check' : 'book'}
      hue={isTicked ? 'green' : status === 'OVERDUE' ? 'rose' : 'sky'}
      title={copy.item.title}
      detail={dueLine(copy.accessionNumber, student, dueOn)}
      note={<Pill {...loanStatus(loan)} />}
      {...(onOpen && ticks.row(id, () => onOpen(loan)))}
    />
  );
}

/** Takes the ticked books back together. */
export function TickedLoans({ ticks: { ids, clear, remove } }: { ticks: Ticks }) {
  const returnAll = (loanIds: readonly string[]) => library.returnMany<BatchOutcome>([...loanIds]);
  const takeBack = useChange(forMany(returnAll), {
    touches: [['library']],
    // Other books are another return: none of them may pass for what the school has of the first.
    about: loanIds => loanIds.join(),
    // Works out from the loans still out what a batch has achieved. Of 5 sent with 2 still out,
    // succeeded is 3 and unnamed 2; failed stays empty, because the list gives no reasons. If all
    // 5 are out, succeeded is 0, and that falsy value is returned in place of an outcome.
    lookUp: async loanIds => {
      const out = await readLoans();
      const unnamed = loanIds.filter(id => out.some(loan => loan.id === id)).length;
      const succeeded = loanIds.length - unnamed;
      return succeeded && { succeeded, failed: [], unnamed };
    },
    // Refusals are told first, with a reason; without any, the unnamed loans are told as still
    // out. With neither, the second line is undefined.
    done: outcome => {
      const { succeeded, failed, unnamed } = outcome;
      return [
        `${plural(succeeded, 'book')} back`,
        failed.length
          ? `${failed.length} could not: ${firstRefused(outcome)}`
          : unnamed
            ? `${unnamed} still out.`
            : undefined,
      ];
    },
    failed: 'Nothing was taken back',
    // Unticks the batch that was sent and not the whole selection: with 70 ticked the first press
    // sends 50, and 20 remain for the second.
    onDone: (_, loanIds) => remove(loanIds),
  });
  return (
    <TickBar
      label={`${plural(ids.length, 'book')} ticked. Taken back as returned, in good order — use a book's own sheet for a lost or damaged one.`}
    >
      <Button variant="plain" label="Clear" onPress={clear} />
      <Button label="Take them back" busy={takeBack.busy} onPress={() => takeBack.run(ids.slice(0, MOST))} />
    </TickBar>
  );
}
