import { useState } from 'react';
import {
  siteAdmin,
  type Language,
  type LocalizedText,
  type MarketingPost,
} from '@/client/endpoints/siteAdmin';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { useSaveOnce } from '@/ui/useSaveOnce';
import { firstText } from '../languages';
import { LangPick } from '../LangPick';
import { LocalizedField } from '../LocalizedField';
import { RemoveButton } from '../RemoveButton';
import { EditorSheet } from './EditorSheet';
import { addressFrom, postsQuery } from './posts';
import { useEditor } from './useEditor';

const CATEGORIES = choicesOf(['PRODUCT', 'SCHOOLS', 'EVENTS', 'COMPANY']);

const addressOf = ({ slug, title }: { slug?: string; title: LocalizedText }) =>
  slug ?? addressFrom(title.en ?? '');

type PostSheetProps = { post?: MarketingPost; onClose: () => void };

export function PostSheet({ post, onClose }: PostSheetProps) {
  const [language, setLanguage] = useState<Language>('en');
  const saveOnce = useSaveOnce({
    id: post?.id,
    list: postsQuery,
    create: siteAdmin.createPost,
    update: siteAdmin.updatePost,
    isIt: ({ slug }, sent) => slug === sent.slug,
  });
  const isPublished = post?.status === 'PUBLISHED';
  const editor = useEditor({
    start: {
      /** A new article has the address of its title until somebody types another. */
      slug: post?.slug,
      category: post?.category ?? 'PRODUCT',
      title: post?.title ?? {},
      summary: post?.summary ?? {},
      body: post?.body ?? {},
    },
    save: (written, status: MarketingPost['status']) =>
      saveOnce({ ...written, slug: addressOf(written), status }),
    done: status => (status === 'PUBLISHED' ? 'Published' : 'Saved as a draft'),
    onClose,
  });
  const { form, edit, isBusyWith, save } = editor;
  const slug = addressOf(form);
  return (
    <EditorSheet
      editor={editor}
      title={post ? 'Edit article' : 'New article'}
      subtitle="Plain text. Blank lines separate paragraphs."
      footer={
        <ButtonPair>
          <Button
            label={isPublished ? 'Save' : 'Publish'}
            busy={isBusyWith('PUBLISHED')}
            disabled={isBusyWith('DRAFT') || !firstText(form.title)}
            onPress={() => save('PUBLISHED')}
          />
          <Button
            variant="tinted"
            label={isPublished ? 'Unpublish' : 'Save draft'}
            busy={isBusyWith('DRAFT')}
            disabled={isBusyWith('PUBLISHED')}
            onPress={() => save('DRAFT')}
          />
        </ButtonPair>
      }
    >
      <Field
        label="Address"
        hint={`/news/${slug || '…'}`}
        problem={fieldProblems(editor.failure).slug}
        verbatim
        value={slug}
        onChangeText={text => edit({ slug: addressFrom(text) })}
      />
      <SelectField
        label="Category"
        options={CATEGORIES}
        value={form.category}
        onChange={category => edit({ category })}
      />
      <LangPick value={language} onChange={setLanguage} />
      <LocalizedField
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
          label="Delete article"
          question="Delete this article?"
          message="It is taken off the website."
          yes="Delete"
          remove={() => siteAdmin.deletePost(post.id)}
          touches={[['site-admin']]}
          done="Article deleted"
          failed="Not deleted"
          onDone={onClose}
        />
      )}
    </EditorSheet>
  );
}
