/*
 * Draws the form for one block of a page, choosing the fields by block.type. Nothing is kept in
 * state here: each value is read from the block prop, and each edit calls onChange with a copy of
 * the block in which one property is replaced. Typed text therefore shows only once the caller
 * passes the new block back in. BlockEditor draws the heading that several types share, and
 * Content draws the rest. Lists go through Repeater, whose onChange hands back the rows that
 * replace the old ones.
 */
import type { PageBlock } from '@/client/endpoints/cms';
import { Field } from '@/ui/Field';
import { SelectField } from '@/ui/SelectField';
import { BLOCK_LABELS, limitFrom, ROWS } from './blocks';
import { MediaField } from './MediaField';
import { Repeater } from './Repeater';

type BlockEditorProps = {
  block: PageBlock;
  /** The school's albums by their ids. */
  albums: readonly { value: string; label: string }[];
  /** Is given the whole block; what has no field here stays in it as it came. */
  onChange: (block: PageBlock) => void;
};

/** The fields of one section of a page. */
export function BlockEditor({ block, albums, onChange }: BlockEditorProps) {
  // The shared heading needs a type listed in BLOCK_LABELS and a block that has the heading key.
  // The test is for the key and not for a value, so a heading of null still gets its field, shown
  // empty, while a block that came without the key gets none. A hero or cta block has its heading
  // field in Content and would show it twice without the exclusions; a gallery gets no heading
  // field at all.
  return (
    <>
      {block.type in BLOCK_LABELS &&
        block.type !== 'hero' &&
        block.type !== 'cta' &&
        block.type !== 'gallery' &&
        'heading' in block && (
          <Field
            label="Heading"
            hint="Optional."
            value={block.heading ?? ''}
            onChangeText={heading => onChange({ ...block, heading })}
          />
        )}
      <Content block={block} albums={albums} onChange={onChange} />
    </>
  );
}

/**
 * Spread into fields that may stay empty. It only sets the hint and checks nothing.
 */
const optional = { hint: 'Optional.' };
const link = { verbatim: true, hint: 'A path such as /about-us, or a full address.' };

/**
 * The switch narrows block to one member of its union, which is why block.items or block.action
 * can be read without checks inside a case. Within a Repeater, set is called with just the
 * property that changed, so keeping the row's other properties is left to Repeater.
 */
function Content({ block, albums, onChange }: BlockEditorProps) {
  switch (block.type) {
    // Missing actions are read as an empty list, so the block gains the property only with the
    // first change to the buttons. A missing subheading shows as empty text; once typed and
    // cleared again it is stored as an empty string, not as null.
    case 'hero':
      return (
        <>
          <Field
            label="The big line at the top"
            value={block.heading}
            onChangeText={heading => onChange({ ...block, heading })}
          />
          <Field
            {...optional}
            multiline
            label="The sentence underneath"
            value={block.subheading ?? ''}
            onChangeText={subheading => onChange({ ...block, subheading })}
          />
          <Repeater
            label="Buttons"
            {...ROWS.actions}
            rows={block.actions ?? []}
            onChange={actions => onChange({ ...block, actions })}
          >
            {({ label, href }, set) => (
              <>
                <Field label="Button text" value={label} onChangeText={text => set({ label: text })} />
                <Field
                  {...link}
                  label="Where it goes"
                  value={href}
                  onChangeText={text => set({ href: text })}
                />
              </>
            )}
          </Repeater>
        </>
      );
    case 'text':
      return (
        <Field
          multiline
          label="Text"
          hint="Line breaks are kept. There is no formatting, by design."
          style={{ minHeight: 140 }}
          value={block.body}
          onChangeText={body => onChange({ ...block, body })}
        />
      );
    // The number is kept as the text that was typed, so 850 is stored as a string and nothing is
    // calculated from it here.
    case 'stats':
      return (
        <Repeater
          label="Numbers"
          {...ROWS.stats}
          rows={block.items}
          onChange={items => onChange({ ...block, items })}
        >
          {({ value, label }, set) => (
            <>
              <Field
                label="The number"
                placeholder="850"
                value={value}
                onChangeText={text => set({ value: text })}
              />
              <Field
                label="What it counts"
                placeholder="Students"
                value={label}
                onChangeText={text => set({ label: text })}
              />
            </>
          )}
        </Repeater>
      );
    // A card stores its picture by id. Removing the picture sets imageFileId to null and leaves
    // the key in the row.
    case 'cards':
      return (
        <Repeater
          label="Cards"
          {...ROWS.cards}
          rows={block.items}
          onChange={items => onChange({ ...block, items })}
        >
          {({ title, body, imageFileId }, set) => (
            <>
              <Field label="Title" value={title} onChangeText={text => set({ title: text })} />
              <Field
                {...optional}
                multiline
                label="Text"
                value={body ?? ''}
                onChangeText={text => set({ body: text })}
              />
              <MediaField label="Picture" value={imageFileId} onChange={id => set({ imageFileId: id })} />
            </>
          )}
        </Repeater>
      );
    case 'gallery':
      return (
        <SelectField
          label="Which album"
          hint="Only published albums appear on the site."
          placeholder="Choose an album"
          options={albums}
          value={block.albumId}
          onChange={albumId => onChange({ ...block, albumId })}
        />
      );
    // The link is nested one level deeper, so both levels are copied. With an action of label
    // "Apply" and href "/apply", typing "Join" gives label "Join" and the same href; without the
    // inner spread the href would be lost.
    case 'cta':
      return (
        <>
          <Field
            label="Heading"
            value={block.heading}
            onChangeText={heading => onChange({ ...block, heading })}
          />
          <Field
            {...optional}
            multiline
            label="Text"
            value={block.body ?? ''}
            onChangeText={body => onChange({ ...block, body })}
          />
          <Field
            label="Button text"
            value={block.action.label}
            onChangeText={label => onChange({ ...block, action: { ...block.action, label } })}
          />
          <Field
            verbatim
            label="Where it goes"
            placeholder="/apply"
            value={block.action.href}
            onChangeText={href => onChange({ ...block, action: { ...block.action, href } })}
          />
        </>
      );
    case 'faq':
      return (
        <Repeater
          label="Questions"
          {...ROWS.faq}
          rows={block.items}
          onChange={items => onChange({ ...block, items })}
        >
          {({ question, answer }, set) => (
            <>
              <Field label="Question" value={question} onChangeText={text => set({ question: text })} />
              <Field multiline label="Answer" value={answer} onChangeText={text => set({ answer: text })} />
            </>
          )}
        </Repeater>
      );
    case 'people':
      return (
        <Repeater
          label="People"
          {...ROWS.people}
          rows={block.items}
          onChange={items => onChange({ ...block, items })}
        >
          {({ name, role, photoFileId }, set) => (
            <>
              <Field label="Name" value={name} onChangeText={text => set({ name: text })} />
              <Field
                {...optional}
                label="Role"
                value={role ?? ''}
                onChangeText={text => set({ role: text })}
              />
              <MediaField label="Photograph" value={photoFileId} onChange={id => set({ photoFileId: id })} />
            </>
          )}
        </Repeater>
      );
    // Both types differ only in their name here. A block without a limit shows 3, but nothing is
    // written to it until something is typed. What is stored, and shown on the next render, is the
    // result of limitFrom and not the raw keystrokes.
    case 'news':
    case 'events':
      return (
        <Field
          // One digit is typed over the other.
          selectTextOnFocus
          label="How many to show"
          hint="Between 1 and 9."
          keyboardType="number-pad"
          value={String(block.limit ?? 3)}
          onChangeText={typed => onChange({ ...block, limit: limitFrom(typed) })}
        />
      );
    case 'contact':
      return (
        <Field
          {...optional}
          multiline
          label="Text"
          value={block.body ?? ''}
          onChangeText={body => onChange({ ...block, body })}
        />
      );
    // A type with no case of its own gets no fields from Content, and its data stays untouched
    // because nothing here can call onChange for it.
    default:
      return null;
  }
}
