/*
 * Searches the library's titles and lists the results, each leading to the page of that title. The
 * typed text belongs to the caller and comes back in as a prop; a debounced copy of it drives the
 * query. While the text is empty the search is sent without a term.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import { library, type LibraryItem } from '@/client/endpoints/library';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { useDebounced } from '@/ui/useDebounced';
import { dotted, humanise } from '@/ui/words';

type CatalogueProps = { typed: string; onType: (text: string) => void };

/** All titles of the library, or those that a search finds. */
export function Catalogue({ typed, onType }: CatalogueProps) {
  // Waits for a pause of 250 milliseconds, so typing "math" quickly leads to one request instead
  // of four. The search bar itself shows the text without this delay.
  const search = useDebounced(typed, 250);
  const titles = useQuery({
    // A search for "all" must not meet the whole catalogue that borrowers browse.
    queryKey: ['library', 'catalogue', 'search', search],
    // Empty text becomes undefined, so the request carries no search at all, while the key keeps
    // the empty text as its own entry.
    queryFn: () => library.search({ search: search || undefined }),
  });
  return (
    <>
      <SearchBar value={typed} onChangeText={onType} placeholder="Title, author or ISBN" />
      <Reading
        of={titles}
        strict
        empty={
          typed
            ? { icon: 'books', title: 'Nothing matches' }
            : {
                icon: 'books',
                title: 'The catalogue is empty',
                detail: 'Add a title and its copies to get started.',
              }
        }
      >
        {({ items }) => (
          <Section>
            <LongList items={items}>{title => <TitleRow title={title} />}</LongList>
          </Section>
        )}
      </Reading>
    </>
  );
}

type TitleRowProps = { title: LibraryItem };

/**
 * The title prop holds the whole item. It is renamed to book so that the name title is free for
 * the item's own title.
 */
const TitleRow = ({ title: book }: TitleRowProps) => {
  const { id, title, author, category, kind, availableCount, copyCount } = book;
  // The kind fills the second line when there is neither author nor category. The pill turns to
  // caution at zero, as in "0 of 3".
  return (
    <Row
      icon="book"
      hue="violet"
      title={title}
      detail={dotted(author, category) || humanise(kind)}
      accessory={
        <Pill
          label={`${availableCount} of ${copyCount}`}
          tone={availableCount > 0 ? 'positive' : 'caution'}
        />
      }
      onPress={() => router.push(path('/library/catalogue', id))}
    />
  );
};
