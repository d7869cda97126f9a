import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { cms, type PageBlock, type SiteContentStatus } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { SITE_POST_CATEGORIES } from '@/schemas/website';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { Reading } from '@/ui/Reading';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { useSave } from '@/ui/useSave';
import { textOf, withText } from './articleText';
import { addressFrom, addressSoFar } from './slugify';

/** An article, as the list shows it. */
interface SitePost {
  id: string;
  title: string;
  /** Its address below the site's. */
  slug: string;
  excerpt?: string | null;
  category: (typeof SITE_POST_CATEGORIES)[number];
  status: SiteContentStatus;
  publishedAt: string | null;
  viewCount: number;
}
type WholePost = SitePost & { blocks: PageBlock[] };

export const postsQuery = { queryKey: ['cms', 'posts'], queryFn: () => cms.posts<{ items: SitePost[] }>() };

const KINDS = choicesOf(SITE_POST_CATEGORIES);

const formOf = ({ title, slug, excerpt, category, blocks }: Omit<WholePost, 'id'>) => ({
  ...{ title, slug, category, blocks },
  excerpt: excerpt ?? '',
  text: textOf(blocks),
});
type PostForm = ReturnType<typeof formOf>;

const BLANK: PostForm = { title: '', slug: '', category: 'NEWS', blocks: [], excerpt: '', text: '' };

/** Writes an article; without an `id` a new one. */
export function PostSheet({ id = '', onClose }: { id?: string; onClose: () => void }) {
  const stored = useQuery(
    useReadAtOpening({
      queryKey: ['cms', 'post', id],
      queryFn: () => cms.post<WholePost>(id),
      enabled: !!id,
    }),
  );
  const [form, setForm] = useState(id ? undefined : BLANK);
  if (!form && stored.data) setForm(formOf(stored.data));
  const set = (change: Partial<PostForm>) => setForm(now => now && { ...now, ...change });

  const save = useSave({
    list: postsQuery,
    id,
    body: ({ title, slug, excerpt, category, blocks, text }: PostForm) => ({
      ...{ title, slug: addressFrom(slug || title), category, excerpt },
      blocks: withText(blocks, text),
    }),
    add: cms.createPost,
    update: cms.updatePost,
    isIt: (added, sent) => added.slug === sent.slug,
    touches: [['cms']],
    done: id ? 'Saved' : ['Written', 'Publish it when you are ready.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);

  return (
    <Sheet
      onClose={onClose}
      title={id ? 'Edit the article' : 'Write an article'}
      footer={
        <Button
          label="Save"
          disabled={!form || form.title.trim().length < 3}
          busy={save.busy}
          onPress={() => form && save.run(form)}
        />
      }
    >
      {form ? (
        <>
          <Field
            required
            label="Headline"
            atLeast={3}
            problem={problems.title}
            value={form.title}
            onChangeText={title => set({ title, ...(!id && { slug: addressFrom(title) }) })}
          />
          <Field
            label="Address"
            verbatim
            problem={problems.slug}
            value={form.slug}
            onChangeText={typed => set({ slug: addressSoFar(typed) })}
          />
          <SelectField
            label="Kind"
            options={KINDS}
            value={form.category}
            onChange={category => set({ category })}
          />
          <Field
            multiline
            label="Summary"
            hint="Optional — shown on the news list."
            problem={problems.excerpt}
            style={{ minHeight: 74 }}
            value={form.excerpt}
            onChangeText={excerpt => set({ excerpt })}
          />
          <Field
            multiline
            label="The article"
            problem={problems.body}
            style={{ minHeight: 200 }}
            value={form.text}
            onChangeText={text => set({ text })}
          />
        </>
      ) : (
        <Reading of={stored} />
      )}
    </Sheet>
  );
}
