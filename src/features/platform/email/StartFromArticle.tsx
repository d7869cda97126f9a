/*
 * Offers the published news articles in a picker and hands the chosen one on as a partial draft.
 * Nothing is drawn while the posts are loading or when none of them is published.
 */
import { useQuery } from '@tanstack/react-query';
import type { BroadcastDraft } from '@/client/endpoints/emailAdmin';
import { SelectField } from '@/ui/SelectField';
import { firstText } from '../languages';
import { postsQuery } from '@/features/platform/website/posts';
import { draftFrom } from './article';

/** Fills a broadcast with what a published article says. Without one there is nothing to begin with. */
export function StartFromArticle({ onPick }: { onPick: (draft: Partial<BroadcastDraft>) => void }) {
  const { data: posts = [] } = useQuery(postsQuery);
  const published = posts.filter(({ status }) => status === 'PUBLISHED');
  if (!published.length) return null;
  return (
    <SelectField
      label="Start from a news article"
      options={published.map(({ id, title, slug }) => ({ value: id, label: firstText(title) || slug }))}
      onChange={chosen => {
        // The picker gives back only an id, so the article is looked up again; an id that is not
        // in the list fills in nothing.
        const article = published.find(({ id }) => id === chosen);
        if (article) onPick(draftFrom(article));
      }}
    />
  );
}
