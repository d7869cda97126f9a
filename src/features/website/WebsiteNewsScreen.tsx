/*
 * Lists the news articles of the website and opens the sheet that writes or edits one.
 * `postsQuery` feeds the list, and `ContentList` gets the calls for changing an article's status
 * and for deleting it. An article to be edited is fetched on its own by id, whereas a new one
 * starts from `undefined`; both end in the same `PostSheet`.
 */
import { useQuery } from '@tanstack/react-query';
import { cms } from '@/client/endpoints/cms';
import { formatDate } from '@/ui/dates';
import { Fab } from '@/ui/Fab';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { ContentList } from './ContentList';
import { PostSheet, postsQuery, type WholePost } from './PostSheet';

/** What the school tells the world on its website. */
export function WebsiteNewsScreen() {
  const posts = useQuery(postsQuery);
  // The function needs an article to take the `id` from, so it serves editing and cannot be
  // applied to the `undefined` of the floating button. It asks for the single article instead of
  // searching the list.
  const writing = useSheet<WholePost | undefined>(({ id }) => cms.post<WholePost>(id));
  // The middle part of the detail follows from `publishedAt`, not from the status: with a date it
  // reads “published” and that date, without one “not published”.
  return (
    <>
      <Screen title="News" shows={[posts]} gap="lg">
        <Text variant="footnote" tone="secondary">
          What the school tells the world — achievements, notices, updates.
        </Text>
        <Reading
          of={posts}
          empty={{
            icon: 'news',
            title: 'Nothing written yet',
            detail: 'News is the part of a school website families come back for.',
          }}
        >
          {({ items }) => (
            <ContentList
              icon="news"
              hue="indigo"
              items={items}
              list={postsQuery}
              detailOf={({ category, publishedAt, viewCount }) =>
                [
                  humanise(category),
                  publishedAt ? `published ${formatDate(publishedAt)}` : 'not published',
                  plural(viewCount, 'view'),
                ].join(' · ')
              }
              onEdit={writing.open}
              setStatus={cms.setPostStatus}
              remove={cms.removePost}
              deletion={{
                description:
                  'It is not on the website. Deleting it takes it off this list; the record is kept for the audit trail.',
                placeholder: 'A duplicate of the article published last week',
                done: 'Article deleted',
              }}
            />
          )}
        </Reading>
      </Screen>
      <Fab icon="compose" label="Write an article" onPress={() => writing.open(undefined)} />
      {writing.show((post, close) => (
        <PostSheet post={post} onClose={close} />
      ))}
    </>
  );
}
