/*
 * Lists the catalogue by shelf, filtered by typed text and a chosen shelf, and leads from a book
 * to its copies and on to a request. Both queries feed findBooks, whose groups become the sections
 * of the list. Pressing a row opens BookSheet, which says where the copies stand; if mayAsk is
 * set, its button closes it and opens AskForIt for the same book. BookRow and BookSheet word a
 * copy's place through the shared usePlaceLine.
 */
import { useQuery } from '@tanstack/react-query';
import { useDeferredValue, useState } from 'react';
import type { CopyPlace, LibraryItem } from '@/client/endpoints/library';
import { useI18n } from '@/i18n/app';
import { useLocale, useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { ChipPick } from '@/ui/Chip';
import { shortDate } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { LongSections } from '@/ui/LongSections';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { Sheet } from '@/ui/Sheet';
import { StateView } from '@/ui/StateView';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { AskForIt } from './AskForIt';
import { catalogueQuery, shelvesQuery } from './borrowing';
import { findBooks } from './finder';
import { placeLine } from './place';

type BookFinderProps = {
  studentId: string;
  /** Pupils ask for books themselves; their families only look. */
  mayAsk: boolean;
};

/** The whole catalogue, shelf by shelf, narrowed while somebody types. */
export function BookFinder({ studentId, mayAsk }: BookFinderProps) {
  const t = useWebT('portal.library');
  // The list waits for this query alone. The shelves may come later, and the shelf chips stay away
  // until there is at least one.
  const catalogue = useQuery(catalogueQuery);
  const shelves = useQuery(shelvesQuery);
  const [typed, setTyped] = useState('');
  // Empty text stands for every shelf, and is the value of the first chip.
  const [shelfId, setShelfId] = useState('');
  // One sheet for looking at a book and one for asking for it, each with the book it was opened
  // for.
  const looking = useSheet<LibraryItem>();
  const asking = useSheet<LibraryItem>();
  // The letters appear at once, however long the list takes.
  const wanted = useDeferredValue(typed);
  const shelfList = shelves.data?.items ?? [];
  // Filters by the deferred text, while the search bar shows the typed one, so a slow pass over a
  // long catalogue doesn't hold up the keys. Each group brings its own id, name and books; a group
  // without an id gets the key "none" below.
  const found = findBooks(catalogue.data?.items ?? [], shelfList, { typed: wanted, shelfId });

  return (
    <>
      <Screen title="Find a book" shows={[catalogue, shelves]} gap="lg">
        <Reading
          of={catalogue}
          loading={6}
          empty={{ icon: 'books', title: 'The library has no books listed yet' }}
        >
          {() => (
            <>
              <SearchBar value={typed} onChangeText={setTyped} placeholder="Title, author or ISBN" />
              {shelfList.length > 0 && (
                <ChipPick
                  options={[
                    { value: '', label: t('everyShelf') },
                    ...shelfList.map(({ id, name, titleCount }) => ({
                      value: id,
                      label: `${name} (${titleCount})`,
                    })),
                  ]}
                  value={shelfId}
                  onChange={setShelfId}
                />
              )}
              {found.length ? (
                <LongSections
                  sections={found.map(({ id, name, books }) => ({
                    key: id ?? 'none',
                    title: `${name} · ${books.length}`,
                    items: books,
                  }))}
                  keyOf={({ id }) => id}
                >
                  {book => <BookRow book={book} mayAsk={mayAsk} onPress={() => looking.open(book)} />}
                </LongSections>
              ) : (
                <StateView icon="books" title="Nothing matches" detail="Try fewer words, or every shelf." />
              )}
            </>
          )}
        </Reading>
      </Screen>
      {looking.show((book, close) => (
        <BookSheet
          book={book}
          onClose={close}
          onAsk={
            mayAsk
              ? () => {
                  // The first sheet closes before the second opens, so the two don't lie on top of
                  // each other. The book is still at hand here, as this function holds on to it.
                  close();
                  asking.open(book);
                }
              : undefined
          }
        />
      ))}
      {asking.show((book, close) => (
        <AskForIt book={book} studentId={studentId} onClose={close} />
      ))}
    </>
  );
}

/**
 * Binds the translated words for shelf and row once, and returns a function from a copy's place to
 * its line. That line can be missing, so callers have to provide for it: BookRow goes on to the
 * next copy, BookSheet says that no place is set.
 */
function usePlaceLine() {
  const t = useWebT('portal.library');
  const words = { shelf: t('placeShelf'), row: t('placeRow') };
  return (place: CopyPlace) => placeLine(place, words);
}

type BookRowProps = { book: LibraryItem; mayAsk: boolean; onPress: () => void };

function BookRow({ book, mayAsk, onPress }: BookRowProps) {
  // Two translators are needed, because the texts sit in different sets: t reads the app's keys, w
  // those under portal.library.
  const { t } = useI18n();
  const w = useWebT('portal.library');
  const locale = useLocale();
  const lineOf = usePlaceLine();
  const { title, author, availableCount, copyCount, returnsOn, copyPlaces } = book;
  const isIn = availableCount > 0;
  // Three cases. With 2 of 5 copies available it gives both numbers; with none available and a
  // known return day it names that day; with neither it just says that all are out.
  const standing = isIn
    ? w('onTheShelf', { available: availableCount, total: copyCount })
    : returnsOn
      ? t('bookFinder.allOutBack', { date: shortDate(returnsOn, locale) })
      : t('library.allOut');
  // The first copy that is on the shelf and has a place to name. If copy one is out, copy two is
  // in without a place and copy three is in with one, the row names the place of copy three. With
  // no such copy this is undefined and the detail does without it.
  const place = copyPlaces
    .filter(({ onShelf }) => onShelf)
    .map(lineOf)
    .find(Boolean);
  return (
    <Row
      sentences
      icon="book"
      hue={isIn ? 'green' : 'orange'}
      title={title}
      detail={dotted(author, standing, place && w('placeFirst', { place }))}
      accessory={mayAsk && <Pill tone="accent" label="Ask" />}
      onPress={onPress}
    />
  );
}

/**
 * Leaving out onAsk removes the button from the sheet, which is how families get to look without
 * asking.
 */
type BookSheetProps = { book: LibraryItem; onClose: () => void; onAsk?: () => void };

/**
 * Lists every copy in copyPlaces, those that are out as well, with its place and whether it is
 * there now. A book with no copy places gets a single row saying that the place is not set,
 * instead of an empty section.
 */
function BookSheet({ book: { title, author, copyPlaces }, onClose, onAsk }: BookSheetProps) {
  const t = useWebT('portal.library');
  const lineOf = usePlaceLine();
  return (
    <Sheet
      onClose={onClose}
      title={title}
      subtitle={author ?? undefined}
      footer={onAsk && <Button icon="send" label={t('askForIt')} onPress={onAsk} />}
    >
      <Section title={t('whereToFind')}>
        {copyPlaces.length === 0 && <Row title={t('placeNotSet')} />}
        <LongList items={copyPlaces} keyOf={({ accessionNumber }) => accessionNumber}>
          {place => (
            <Row
              sentences
              icon="book"
              hue={place.onShelf ? 'green' : 'slate'}
              title={lineOf(place) ?? t('placeNotSet')}
              value={t(place.onShelf ? 'placeHere' : 'placeOut')}
            />
          )}
        </LongList>
      </Section>
    </Sheet>
  );
}
