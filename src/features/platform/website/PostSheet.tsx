/*
 * Edits one article, or writes a new one when no post is given. The form is the stored article
 * with the edits laid over it, and both footer buttons send that whole form through the same save,
 * differing only in the status they pass to run. Publishing waits for a title in some language,
 * whereas a draft can be saved without one. The language picker only changes which text of the
 * title, summary and article is on the screen; the other languages stay in the form. Deleting is
 * offered for an existing article alone.
 */
import { useState } from 'react';
import { siteAdmin, type Language, type MarketingPost } from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { addressFrom, addressSoFar } from '@/features/website/slugify';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useEdits } from '@/ui/useEdits';
import { useSave } from '@/ui/useSave';
import { firstText } from '../languages';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { RemoveButton } from '../RemoveButton';
import { postsQuery } from './posts';

/**
 * The same limit holds for an address that is typed, one that is made from the title and the one
 * that is sent.
 */
const LONGEST_ADDRESS = 120;
const CATEGORIES = choicesOf(['PRODUCT', 'SCHOOLS', 'EVENTS', 'COMPANY']);

type PostSheetProps = { post?: MarketingPost; onClose: () => void };

export function PostSheet({ post, onClose }: PostSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  // What the form holds before anything is typed. The slug of a new article stays undefined and is
  // not turned into an empty string, because the ?? below falls back on the title only for a
  // missing slug.
  const start = {
    slug: post?.slug,
    category: post?.category ?? 'PRODUCT',
    title: post?.title ?? {},
    summary: post?.summary ?? {},
    body: post?.body ?? {},
  };
  const { edits, isEdited, edit } = useEdits<typeof start>();
  // The spread is shallow, so an edit of title, summary or body replaces the whole set of texts.
  // What is passed to edit must therefore carry the other languages too, or they would be lost.
  const form = { ...start, ...edits };
  // A new article has the address of its title until somebody types another.
  const slug = form.slug ?? addressFrom(form.title.en ?? '', LONGEST_ADDRESS);
  // With an id the article is updated, and without one it is added, which is why post?.id may be
  // undefined here.
  const save = useSave({
    list: postsQuery,
    id: post?.id,
    // The status is the one given to run. The slug has to come after the form, since the form of
    // an untouched new article has none and would overwrite the one made from the title. It goes
    // through addressFrom once more because the field applies only addressSoFar while somebody
    // types.
    body: (status: MarketingPost['status']) => ({
      ...form,
      slug: addressFrom(slug, LONGEST_ADDRESS),
      status,
    }),
    add: siteAdmin.createPost,
    update: siteAdmin.updatePost,
    // A new article has no id before it is saved, so it is recognised by its slug. The sent slug
    // is the one that body has already put through addressFrom, not the text as typed.
    isIt: (added, sent) => added.slug === sent.slug,
    touches: [['site-admin']],
    // The words follow the status that was sent, not the change: saving an article that was
    // already published says "Published", and unpublishing one says "Saved as a draft".
    done: (_, { status }) => (status === 'PUBLISHED' ? 'Published' : 'Saved as a draft'),
    failed: 'Not saved',
    onDone: onClose,
  });
  // One save serves two buttons, so each asks whether its own status is on the way, to show itself
  // busy, and whether the other's is, to be disabled. Otherwise a draft could be sent while the
  // same article is being published.
  const { isBusyWith, run } = save;
  // Taken from the stored post, not from the form. A published article offers "Save" and
  // "Unpublish", a draft or a new one "Publish" and "Save draft", but the first button sends
  // PUBLISHED and the second DRAFT in both cases.
  const isPublished = post?.status === 'PUBLISHED';
  return (
    <Sheet
      onClose={onClose}
      holds={isEdited}
      title={post ? 'Edit article' : 'New article'}
      subtitle="Plain text. Blank lines separate paragraphs."
      footer={
        <ButtonPair>
          <Button
            label={isPublished ? 'Save' : 'Publish'}
            busy={isBusyWith('PUBLISHED')}
            disabled={isBusyWith('DRAFT') || !firstText(form.title)}
            onPress={() => run('PUBLISHED')}
          />
          <Button
            variant="tinted"
            label={isPublished ? 'Unpublish' : 'Save draft'}
            busy={isBusyWith('DRAFT')}
            disabled={isBusyWith('PUBLISHED')}
            onPress={() => run('DRAFT')}
          />
        </ButtonPair>
      }
    >
      <Field
        label="Address"
        hint={`/news/${slug || '…'}`}
        problem={fieldProblems(save.failure).slug}
        verbatim
        value={slug}
        onChangeText={text => edit({ slug: addressSoFar(text, LONGEST_ADDRESS) })}
      />
      <SelectField
        label="Category"
        options={CATEGORIES}
        value={form.category}
        onChange={category => edit({ category })}
      />
      <LangPick value={language} onChange={setLanguage} />
      <LocalizedField
        required={language === 'en'}
        language={language}
        label="Title"
        maxLength={160}
        texts={form.title}
        onChange={title => edit({ title })}
      />
      <LocalizedField
        language={language}
        label="Summary"
        multiline
        maxLength={400}
        texts={form.summary}
        onChange={summary => edit({ summary })}
      />
      <LocalizedField
        language={language}
        label="Article"
        multiline
        maxLength={20_000}
        texts={form.body}
        onChange={body => edit({ body })}
      />
      {post && (
        <RemoveButton
          id={post.id}
          list={postsQuery}
          label="Delete article"
          question="Delete this article?"
          message={`${firstText(post.title)}\nIt is taken off the website.`}
          yes="Delete"
          remove={siteAdmin.deletePost}
          touches={[['site-admin']]}
          done="Article deleted"
          failed="Not deleted"
          onDone={onClose}
        />
      )}
    </Sheet>
  );
}
