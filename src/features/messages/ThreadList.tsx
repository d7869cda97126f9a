/*
 * Lists the signed-in person's conversations and narrows them as the search box changes. The items
 * come from useNewest under the key in threadsQuery, and isSought picks among those already
 * loaded. A tap on a row pushes the route of that conversation, while the compose button leads to
 * a new one.
 */
import { useRouter } from 'expo-router';
import { useState } from 'react';
import { communication } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { useSignedIn } from '@/shell/session';
import { useReadAgain } from '@/shell/useReadAgain';
import { IconButton } from '@/ui/IconButton';
import { LongList } from '@/ui/LongList';
import { PageHeader } from '@/ui/PageHeader';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { SearchBar } from '@/ui/SearchBar';
import { Section } from '@/ui/Section';
import { ShowMore } from '@/ui/ShowMore';
import { space } from '@/ui/tokens';
import { useNewest } from '@/ui/useNewest';
import { isSought, type ThreadSummary } from './thread';
import { threadsQuery } from './threadQueries';
import { ThreadRow } from './ThreadRow';

/** The conversations of the signed-in person. */
export function ThreadList() {
  const { t } = useI18n();
  const router = useRouter();
  const ownId = useSignedIn().snapshot.user.id;
  const [search, setSearch] = useState('');
  // The key is shared with ThreadView, which invalidates it once a conversation has been fetched.
  // Written out by hand here, it could drift from that one.
  const { list: threads, more } = useNewest(
    threadsQuery.queryKey,
    communication.threads<{ items: ThreadSummary[] }>,
  );
  useReadAgain(threadsQuery.queryKey);
  // Without data this is an empty array, so the emptiness test below can read its length. A blank
  // search keeps every loaded thread, because every string includes the empty one.
  const found = threads.data?.items.filter(thread => isSought(thread, search, ownId)) ?? [];
  // One label and action serve both the header button and the empty state, which offers it only
  // when no search is typed.
  const write = { label: t('messages.new'), onPress: () => router.push('/messages/new') };

  return (
    <Screen
      header={
        <PageHeader
          title={t('messages.title')}
          right={<IconButton icon="compose" label={write.label} onPress={write.onPress} />}
        />
      }
      shows={[threads]}
      contentStyle={{ paddingTop: space.sm, gap: space.lg }}
    >
      <SearchBar value={search} onChangeText={setSearch} placeholder={t('messages.search')} />
      <Reading
        of={threads}
        tellsFailure
        loading={6}
        isEmpty={() => !found.length}
        empty={
          search.trim()
            ? { icon: 'chat', title: t('messages.noMatch') }
            : { icon: 'chat', title: t('messages.empty'), detail: t('messages.emptyHint'), action: write }
        }
      >
        {() => (
          <Section>
            <LongList items={found}>
              {thread => (
                <ThreadRow
                  thread={thread}
                  ownId={ownId}
                  onPress={() => router.push({ pathname: '/messages/[id]', params: { id: thread.id } })}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      <ShowMore of={more} />
    </Screen>
  );
}
