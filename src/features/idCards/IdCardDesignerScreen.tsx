/*
 * Reads one card design, then lets its name, look, elements and artwork be edited in a local copy
 * that the previews draw from. Saving and choosing the design for printing both first check that
 * the stored design is still the one that was read, and stop if that check throws. Edits,
 * including an uploaded picture, change the copy alone until one of these two buttons sends it.
 * The side picked at the top decides which half the preview, the elements and the artwork buttons
 * work on.
 */
import { useQuery, type UseQueryResult } from '@tanstack/react-query';
import { useState } from 'react';
import { idCards, type IdCardTemplate } from '@/client/endpoints/idCards';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { Pill } from '@/ui/Pill';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { Section } from '@/ui/Section';
import { Segmented } from '@/ui/Segmented';
import { stillAsRead } from '@/ui/stillAsRead';
import { TickBar } from '@/ui/TickBar';
import { useToast } from '@/ui/toast';
import { useChange } from '@/ui/useChange';
import { useHeldPage } from '@/ui/useHeldPage';
import { usePictureUpload } from '@/ui/usePictureUpload';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { useDesignCopy, within, type CardSide, type DesignCopy } from './designCopy';
import { DesignLook } from './DesignLook';
import { DesignPreview } from './DesignPreview';
import { Elements } from './Elements';

/** Changes how the cards of an audience look, and shows at once what will be printed. */
export function IdCardDesignerScreen({ id }: { id: string }) {
  const design = useQuery(
    useReadAtOpening({ queryKey: ['id-cards', 'design', id], queryFn: () => idCards.template(id) }),
  );
  // `Designer` mounts once there is a template, so `useDesignCopy` has a real design to start from
  // on its first render.
  if (design.data) return <Designer id={id} stored={design.data} reading={design} />;
  return (
    <Screen title="Card design" shows={[design]}>
      <Reading of={design} />
    </Screen>
  );
}

const SIDES = [
  { value: 'front', label: 'Front' },
  { value: 'back', label: 'Back' },
] as const;

/** Where it failed, a colleague’s design would pass for one that was read here. */
const touches = (_: DesignCopy, wentThrough: boolean) => (wentThrough ? [['id-cards']] : []);

type DesignerProps = { id: string; stored: IdCardTemplate; reading: UseQueryResult<IdCardTemplate> };

function Designer({ id, stored, reading }: DesignerProps) {
  // These two come from the stored template and not from the copy: editing cannot change them, and
  // the "Use for printing" button goes by what was last read.
  const { audience, isDefault } = stored;
  const toast = useToast();
  const { copy, isUnsaved, isChanged, markSaved, rename, edit } = useDesignCopy(stored);
  useHeldPage(isChanged);
  // Taken from the copy, so the title and the previews show edits that are not saved yet.
  const { name, design } = copy;
  const [side, setSide] = useState<CardSide>('front');
  const { backgroundFileId } = design[side];

  /** As the school was sent it last. */
  const [own, setOwn] = useState<DesignCopy>();
  // Only the name and the design are picked out for the comparison. A colleague who merely changed
  // which design is in use does not alter either of them.
  const stillThisDesign = () =>
    stillAsRead(reading, 'Somebody else has changed this design. Press again to put yours in its place.', {
      of: now => ({ name: now.name, design: now.design }),
      own,
    });
  // The check has to come before the update, or a colleague's work would be overwritten unasked.
  // `own` is set before the request goes out, so it is on record even when the update fails or its
  // answer is lost. A name of blanks, such as "  ", is sent as "Card design".
  const store = async (copied: DesignCopy) => {
    await stillThisDesign();
    const sent = { name: copied.name.trim() || 'Card design', design: copied.design };
    setOwn(sent);
    return idCards.updateTemplate(id, sent);
  };
  const save = useChange(store, {
    touches,
    done: 'Design saved',
    failed: 'Not saved',
    // Marks the copy that was handed to `run`, not the one on screen by now, which may have been
    // edited while the request was under way.
    onDone: (_, sent) => markSaved(sent),
  });
  const use = useChange(
    async (sent: DesignCopy) => {
      // `makeDefault` sends nothing but the id, so unsaved edits must be stored first or the cards
      // would print with the older design. With nothing unsaved the check alone is enough. If
      // either throws, the default stays as it was.
      await (isUnsaved ? store(sent) : stillThisDesign());
      await idCards.makeDefault(id);
    },
    {
      touches,
      done: 'Cards will print with this design',
      failed: 'Could not change it',
      onDone: (_, sent) => markSaved(sent),
    },
  );
  // It lands on the side where it began, whichever is looked at by then.
  const uploadFrom = usePictureUpload<{ id: string }>(
    picture => {
      edit(within(side, { backgroundFileId: picture.id }));
      toast.success('Artwork added', 'Place the details on it, then save.');
    },
    { entity: 'IdCardTemplate', purpose: 'photo', quality: 0.92, whole: true, failed: 'Could not upload it' },
  );

  // Each footer button is disabled while the other one's change runs, so a save and a switch of
  // the default are not started side by side. Save is also disabled when nothing is unsaved,
  // except during its own run, when it shows as busy.
  return (
    <Screen
      title={name || 'Card design'}
      shows={[reading]}
      gap="xl"
      footer={
        <TickBar>
          {!isDefault && (
            <Button
              compact
              variant="tinted"
              label="Use for printing"
              busy={use.busy}
              disabled={save.busy}
              onPress={() => use.run(copy)}
            />
          )}
          <Button
            compact
            label={isUnsaved ? 'Save' : 'Saved'}
            busy={save.busy}
            disabled={(!isUnsaved && !save.busy) || use.busy}
            onPress={() => save.run(copy)}
          />
        </TickBar>
      }
    >
      <Segmented options={SIDES} value={side} onChange={setSide} />
      <DesignPreview designId={id} audience={audience} design={design} side={side} />
      {isDefault && <Pill tone="positive" label="In use for printing" />}
      <Section plain title="Name">
        <Field aria-label="Name" maxLength={120} value={name} onChangeText={rename} />
      </Section>
      <DesignLook design={design} edit={edit} />
      <Elements
        // What is picked on one side is not on the other.
        key={side}
        side={side}
        design={design}
        audience={audience}
        edit={edit}
        preview={<DesignPreview small designId={id} audience={audience} design={design} side={side} />}
      />
      <Section
        plain
        title="Your own artwork"
        footer={`A picture your designer made for the ${side}. Everything prints on top of it.`}
      >
        <Button
          variant="tinted"
          icon="camera"
          label={backgroundFileId ? 'Replace artwork' : 'Upload artwork'}
          {...uploadFrom('library')}
        />
        {backgroundFileId && (
          <Button
            variant="plain"
            label="Remove artwork"
            onPress={() => edit(within(side, { backgroundFileId: null }))}
          />
        )}
      </Section>
    </Screen>
  );
}
