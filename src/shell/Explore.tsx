/*
 * Filters the menu on the device while the person types, and asks the server once typing pauses.
 * Typed text drives the places directly; a debounced, trimmed copy becomes the query key. Both
 * results are drawn together, hits first, and a message takes their place only when both are
 * empty.
 */
import { useQuery } from '@tanstack/react-query';
import { useDeferredValue, useState } from 'react';
import { insight } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { useWebT } from '@/i18n/web';
import { hitsBeside, placesMatching } from '@/shell/findPlaces';
import type { NavKey, NavSection } from '@/shell/menu';
import { Places } from '@/shell/Places';
import { SearchHits } from '@/shell/SearchHits';
import { useMenu } from '@/shell/useMenu';
import { Failed } from '@/ui/Failed';
import { PageHeader } from '@/ui/PageHeader';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { StateView } from '@/ui/StateView';
import { useDebounced } from '@/ui/useDebounced';

const SHORTEST_SEARCH = 3;

/**
 * People are left out because Places gives only tiles a turn in the entrance order.
 */
const tilesIn = (sections: NavSection[]) =>
  sections.flatMap(({ items }) => items.filter(({ person }) => !person)).length;

/** Every place of the app that the person may reach, and a search through them and through the school. */
export function Explore() {
  const { t } = useI18n();
  const navT = useWebT('nav');
  // navT expects keys without their prefix: 'nav.requests' is looked up as 'requests'. Without a
  // key the English text stays.
  const translated = (english: string, key?: NavKey) => (key ? navT(key.slice('nav.'.length)) : english);

  const menu = useMenu();
  const [typed, setTyped] = useState('');
  const term = useDebounced(typed, 350).trim();
  const search = useQuery({
    queryKey: ['search', term],
    queryFn: () => insight.search(term),
    enabled: term.length >= SHORTEST_SEARCH,
    staleTime: 30_000,
  });
  // Covers the 350 ms in which the term lags behind. With 'abe' searched and 'abel' typed, the
  // page says it is searching instead of claiming too early that nothing exists.
  const isAboutToSearch = typed.trim() !== term && typed.trim().length >= SHORTEST_SEARCH;

  const places = placesMatching(menu, useDeferredValue(typed), item => translated(item.label, item.labelKey));
  const found = hitsBeside(search.data?.groups ?? [], menu, places);

  // Waiting is checked first, so a retry shows the searching message, not the previous error.
  const nothing = () => {
    if (isAboutToSearch || search.isFetching)
      return <StateView icon="search" title={t('explore.searching')} />;
    if (search.isError) return <Failed error={search.error} retry={search.refetch} />;
    return <StateView icon="search" title={t('explore.nothing')} />;
  };
  return (
    <Screen header={<PageHeader title={t('explore.title')} subtitle={t('explore.subtitle')} />}>
      <SearchBar value={typed} onChangeText={setTyped} placeholder={t('explore.search')} />
      {found.map(group => (
        <SearchHits key={group.kind} group={group} />
      ))}
      {places.map(({ title, titleKey, items }, index) => (
        <Places
          key={title}
          heading={translated(title ?? '', titleKey)}
          items={items.map(item => ({ ...item, label: translated(item.label, item.labelKey) }))}
          tilesBefore={tilesIn(places.slice(0, index))}
        />
      ))}
      {places.length + found.length === 0 && nothing()}
    </Screen>
  );
}
