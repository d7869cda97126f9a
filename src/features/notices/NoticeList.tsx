/*
 * Turns the announcements into one list of rows: it keeps the published ones, narrows them by the
 * chosen tab and then by the search words, and puts the urgent ones first. Only the search text
 * and the tab are state; the rest is worked out again at each render from what the query holds.
 * The headings are not items of the list but are placed by index, so they are right only while the
 * urgent notices stand together at the front.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { communication } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { useReadAgain } from '@/shell/useReadAgain';
import { LongList } from '@/ui/LongList';
import { PageHeader } from '@/ui/PageHeader';
import { Reading } from '@/ui/Reading';
import { FadeIn } from '@/ui/Rise';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Segmented } from '@/ui/Segmented';
import { ShowMore } from '@/ui/ShowMore';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useNewest } from '@/ui/useNewest';
import { isSought, isUrgent, type Notices } from './notice';
import { NoticeRow } from './NoticeRow';

/** What the school has announced: a tab for families, a page for everybody else. */
export function NoticeList({ tab = false }: { tab?: boolean }) {
  const { t } = useI18n();
  const router = useRouter();
  const [search, setSearch] = useState('');
  const [shown, setShown] = useState<'all' | 'unread'>('all');
  // markRead in notice.ts looks up cached data under this same key to set readByMe, so the two
  // have to change together.
  const { list: notices, more } = useNewest(['notices'], communication.announcements<Notices>);
  useReadAgain(['notices']);

  // Before the first answer there is no data, and the empty list keeps the steps below working.
  const published = notices.data?.items.filter(({ status }) => status === 'PUBLISHED') ?? [];
  // A notice that comes without readByMe counts as unread.
  const unread = published.filter(({ readByMe }) => !readByMe);
  // An empty search lets every notice through, because each text contains the empty string.
  const found = (shown === 'all' ? published : unread).filter(notice => isSought(notice, search));
  const pinned = found.filter(isUrgent);
  const others = found.filter(notice => !isUrgent(notice));
  // With two urgent notices among seven, index 0 gets the pinned heading, index 2 the one for
  // everything else, and the other rows none. If all are urgent, no index reaches pinned.length
  // and the second heading stays away.
  const headingAbove = (index: number) => {
    // Without this, index 0 would be headed as pinned when nothing is urgent.
    if (!pinned.length) return null;
    return index === 0 ? t('notices.pinned') : index === pinned.length ? t('notices.everythingElse') : null;
  };

  return (
    <Screen
      title={tab ? undefined : t('notices.title')}
      header={tab && <PageHeader title={t('notices.title')} />}
      shows={[notices]}
      contentStyle={{ paddingTop: space.sm, gap: space.lg }}
    >
      <SearchBar value={search} onChangeText={setSearch} placeholder={t('common.search')} />
      {published.length > 0 && (
        <Segmented
          value={shown}
          onChange={setShown}
          options={[
            { value: 'all', label: t('notices.all') },
            {
              value: 'unread',
              label: unread.length ? t('notices.unreadCount', { count: unread.length }) : t('notices.unread'),
            },
          ]}
        />
      )}
      <Reading
        of={notices}
        tellsFailure
        loading={5}
        isEmpty={() => !found.length}
        empty={
          !published.length
            ? { icon: 'megaphone', title: t('notices.empty') }
            : {
                icon: 'check',
                title: t(shown === 'unread' && !search.trim() ? 'notices.upToDate' : 'notices.empty'),
              }
        }
      >
        {() => (
          <LongList items={[...pinned, ...others]}>
            {(notice, index) => (
              <>
                <Heading text={headingAbove(index)} isFirst={index === 0} />
                <FadeIn index={index}>
                  <NoticeRow notice={notice} onPress={() => router.push(path('/announcements', notice.id))} />
                </FadeIn>
              </>
            )}
          </LongList>
        )}
      </Reading>
      <ShowMore of={more} />
    </Screen>
  );
}

/**
 * Called for each row, and draws nothing for most of them. The first heading drops its top
 * padding, since no rows stand above it to be kept apart from.
 */
function Heading({ text, isFirst }: { text: string | null; isFirst: boolean }) {
  if (!text) return null;
  return (
    <Text
      variant="eyebrow"
      tone="secondary"
      accessibilityRole="header"
      style={{ textTransform: 'uppercase', paddingTop: isFirst ? 0 : space.lg }}
    >
      {text}
    </Text>
  );
}
