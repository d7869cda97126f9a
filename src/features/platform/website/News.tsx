/*
 * Lists the articles and opens one sheet both for writing a new one and for changing an old one.
 * The rows come from postsQuery, the same query that PostSheet passes on when it saves or deletes.
 * A tapped row opens the sheet with its post, while the button opens it with undefined, which
 * PostSheet takes as a new article. The button stands outside Reading, so it does not depend on
 * the list having loaded or having rows. A row is titled by the English title, then the am one,
 * then the slug, so a draft without a title can still be told apart.
 */
import { useQuery } from '@tanstack/react-query';
import type { MarketingPost } from '@/client/endpoints/siteAdmin';
import { Button } from '@/ui/Button';
import { formatRelative } from '@/ui/dates';
import { LongList } from '@/ui/LongList';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { oneOf } from '@/ui/schoolLists';
import { Section } from '@/ui/Section';
import { useSheet } from '@/ui/useSheet';
import { humanise } from '@/ui/words';
import { writtenIn } from '../languages';
import { PostSheet } from './PostSheet';
import { postsQuery } from './posts';

/** The website's articles. */
export function News() {
  const posts = useQuery(postsQuery);
  // Undefined is a proper thing to open here, not a sign that nothing is open: it reaches
  // PostSheet as a missing post.
  const writing = useSheet<MarketingPost | undefined>(oneOf(posts));
  return (
    <>
      <Button variant="tinted" icon="plus" label="New article" onPress={() => writing.open(undefined)} />
      <Reading
        of={posts}
        empty={{
          icon: 'news',
          title: 'No articles yet',
          detail: 'A launch, a new feature or a school joining is worth a few lines.',
        }}
      >
        {articles => (
          <Section>
            <LongList items={articles}>
              {post => (
                <Row
                  icon="news"
                  hue="indigo"
                  title={post.title.en || post.title.am || post.slug}
                  detail={[
                    humanise(post.category),
                    writtenIn(post.title) || '—',
                    formatRelative(post.updatedAt),
                  ].join(' · ')}
                  note={
                    post.status === 'PUBLISHED' ? (
                      <Pill tone="positive" label="Published" />
                    ) : (
                      <Pill tone="caution" label="Draft" />
                    )
                  }
                  onPress={() => writing.open(post)}
                />
              )}
            </LongList>
          </Section>
        )}
      </Reading>
      {writing.show((post, close) => (
        <PostSheet post={post} onClose={close} />
      ))}
    </>
  );
}
