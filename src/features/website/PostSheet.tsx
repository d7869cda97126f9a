/*
 * Writes a new article or edits an existing one. `formOf` turns the post into form values, with
 * the text drawn from its blocks by `textOf`; on saving, `withText` brings the text and those
 * blocks together again. That is why the blocks stay in the form although no field shows them. The
 * address follows the headline while the article is new; afterwards it changes only through its
 * own field.
 */
import { cms, type PageBlock, type SiteContentStatus } from '@/client/endpoints/cms';
import { fieldProblems } from '@/client/fieldProblems';
import { SITE_POST_CATEGORIES } from '@/schemas/website';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useForm } from '@/ui/useForm';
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

/** With what it says, which the list leaves out. */
export type WholePost = SitePost & { blocks?: PageBlock[] };

export const postsQuery = { queryKey: ['cms', 'posts'], queryFn: () => cms.posts<{ items: SitePost[] }>() };

const KINDS = choicesOf(SITE_POST_CATEGORIES);

/**
 * Fills in what a post may lack: no summary becomes an empty field, no blocks an empty list. A
 * post to be edited has to come with its blocks, since saving sends the list built from those in
 * the form.
 */
const formOf = ({ title, slug, excerpt, category, blocks = [] }: WholePost) => ({
  ...{ title, slug, category, blocks },
  excerpt: excerpt ?? '',
  text: textOf(blocks),
});
type PostForm = ReturnType<typeof formOf>;

/**
 * Typed as the form, so that a new article has the same fields as an edited one. If the kind is
 * left alone, it is sent as NEWS.
 */
const BLANK: PostForm = { title: '', slug: '', category: 'NEWS', blocks: [], excerpt: '', text: '' };

/** Writes an article; without a `post` a new one. */
export function PostSheet({ post, onClose }: { post?: WholePost; onClose: () => void }) {
  const [form, set] = useForm(() => (post ? formOf(post) : BLANK));
  const { title, slug, excerpt, category, blocks, text } = form;
  // The id is what makes this an edit: it selects the wording and keeps the headline from
  // rewriting the address.
  const id = post?.id;
  // Touches the whole `cms` key. Posts, menu and pictures are all kept under it, and React Query
  // matches keys by their beginning.
  const save = useSave({
    list: postsQuery,
    id,
    // An address left empty is made from the headline. A typed one passes through `addressFrom`
    // too, because the field has put it only through `addressSoFar`.
    body: () => ({
      ...{ title, slug: addressFrom(slug || title), category, excerpt },
      blocks: withText(blocks, text),
    }),
    add: cms.createPost,
    update: cms.updatePost,
    // Compares with the address as sent, after `addressFrom`, and not as it stands in the field.
    isIt: (added, sent) => added.slug === sent.slug,
    touches: [['cms']],
    done: id ? 'Saved' : ['Written', 'Publish it when you are ready.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  const problems = fieldProblems(save.failure);

  // Spaces around the headline don't count towards the three characters: " ab " has 2 and leaves
  // Save disabled.
  return (
    <Sheet
      onClose={onClose}
      title={id ? 'Edit the article' : 'Write an article'}
      footer={<Button label="Save" disabled={title.trim().length < 3} busy={save.busy} onPress={save.run} />}
    >
      <Field
        required
        label="Headline"
        atLeast={3}
        problem={problems.title}
        value={title}
        onChangeText={typed => set({ title: typed, ...(!id && { slug: addressFrom(typed) }) })}
      />
      <Field
        label="Address"
        verbatim
        problem={problems.slug}
        value={slug}
        onChangeText={typed => set({ slug: addressSoFar(typed) })}
      />
      <SelectField
        label="Kind"
        options={KINDS}
        value={category}
        onChange={chosen => set({ category: chosen })}
      />
      <Field
        multiline
        label="Summary"
        hint="Optional — shown on the news list."
        problem={problems.excerpt}
        style={{ minHeight: 74 }}
        value={excerpt}
        onChangeText={typed => set({ excerpt: typed })}
      />
      <Field
        multiline
        label="The article"
        problem={problems.body}
        style={{ minHeight: 200 }}
        value={text}
        onChangeText={typed => set({ text: typed })}
      />
    </Sheet>
  );
}
