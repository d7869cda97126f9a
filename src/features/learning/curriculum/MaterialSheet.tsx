/*
 * Adds or edits one piece of course material: a document, a video, a note or a link. A new one
 * first asks for its kind, and the form then shows the fields of that kind. Save takes the typed
 * draft together with the picked file, uploads the file if there is one, and only then creates or
 * changes the material with the file's id. Ids of finished uploads are remembered for each picked
 * file, so saving again after a failure does not send the same file twice.
 */
import { useState } from 'react';
import { files } from '@/client/endpoints/app';
import { learning, type Chapter, type LearningResource } from '@/client/endpoints/learning';
import { fieldProblems } from '@/client/fieldProblems';
import { documentFile, type PickedFile } from '@/client/files';
import { chooseDocuments } from '@/device/pickers';
import { chapterTitle, MATERIAL_FILE_TYPES } from '@/domain/courseMaterials';
import { MaterialRow } from '@/features/learning/MaterialRow';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import type { IconName } from '@/ui/Icon';
import { Row } from '@/ui/Row';
import { Section } from '@/ui/Section';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { Text } from '@/ui/Text';
import type { HueName } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import {
  changedMaterial,
  isAddress,
  isReady,
  newMaterial,
  titleFrom,
  type MaterialDraft,
  type MaterialKind,
} from './materialDraft';
import { syllabusQuery, touchesOf, useShowSyllabus } from './useSyllabusChanges';

/**
 * How each kind looks in the first list; the title also heads the sheet for a new material, and
 * the example is the placeholder of its title field.
 */
const KINDS: Record<
  MaterialKind,
  { icon: IconName; hue: HueName; title: string; detail: string; example: string }
> = {
  FILE: {
    icon: 'upload',
    hue: 'rose',
    title: 'Document',
    detail: 'PDF, PowerPoint, Word or Excel',
    example: 'Chapter 1 slides',
  },
  VIDEO: {
    icon: 'play',
    hue: 'pink',
    title: 'Video',
    detail: 'A YouTube or Vimeo link',
    example: 'Introduction video',
  },
  TEXT: {
    icon: 'note',
    hue: 'amber',
    title: 'Note',
    detail: 'Written here, read in the app',
    example: 'Key points',
  },
  LINK: { icon: 'link', hue: 'teal', title: 'Link', detail: 'Any web page', example: 'Introduction video' },
};

/**
 * Stands in for a null unitId in the select field, whose other values are chapter ids; it is
 * turned back into null when chosen.
 */
const FOR_ALL = 'none';

type MaterialSheetProps = {
  syllabusId: string;
  chapters: readonly Chapter[];
  /** The chapter it begins in; none for the whole subject. */
  unitId: string | null;
  /** None for a new one. */
  material?: LearningResource;
  onClose: () => void;
};

/** Adds something to learn from, or changes it. What kind of thing it is, is settled first and stays. */
export function MaterialSheet({ syllabusId, chapters, unitId, material, onClose }: MaterialSheetProps) {
  // Undefined only for a new material, which makes the sheet show the list of kinds. Existing
  // material starts with its own kind and skips that list.
  const [kind, setKind] = useState(material?.kind);
  const [typed, change] = useForm({
    title: material?.title ?? '',
    description: material?.description ?? '',
    address: material?.url ?? '',
    note: material?.body ?? '',
    unitId,
    isPublished: material?.isPublished ?? true,
  });
  // Null until a new file is chosen in this sheet, even when the material has a saved file. The
  // object itself matters, since the upload is remembered by its identity.
  const [picked, setPicked] = useState<Picked | null>(null);

  const show = useShowSyllabus(syllabusId);
  const save = useSave({
    list: syllabusQuery(syllabusId),
    id: material?.id,
    // The draft and the file travel together, so the add and update steps work from what was there
    // when Save was pressed.
    body: (draft: MaterialDraft) => ({ draft, picked }),
    // The upload has to finish first because its id goes into the new material. If it fails,
    // addResource is never called and no material is left without its file.
    add: async sent =>
      show(learning.addResource(syllabusId, newMaterial(sent.draft, await uploaded(sent.picked)))),
    // When no new file was picked, the upload step gives undefined at once, and changedMaterial
    // works from the draft and the material as it was.
    update: async (id, sent) =>
      show(
        learning.updateResource(
          syllabusId,
          id,
          changedMaterial(sent.draft, await uploaded(sent.picked), material),
        ),
      ),
    writes: (now: LearningResource) => [
      now.title,
      now.description,
      now.url,
      now.body,
      now.fileId,
      now.unitId,
      now.isPublished,
    ],
    // Only materials have a 'kind', so a chapter with the same title is not taken for the new
    // material. The draft holds the title as typed, hence the trim here.
    isIt: (item, { draft }) => 'kind' in item && item.title === draft.title.trim(),
    touches: touchesOf(syllabusId),
    done: material ? 'Material saved' : 'Added to the chapter',
    failed: 'Not saved',
    onDone: onClose,
  });

  // Leaves everything as it was when no document comes back. Otherwise the file is kept and its
  // name suggests a title, but only if the title is still blank: a title the teacher typed
  // survives both choosing and replacing a file.
  const choose = async () => {
    const [document] = await chooseDocuments({ type: [...MATERIAL_FILE_TYPES] });
    if (!document) return;
    setPicked({ file: documentFile(document), size: document.size });
    if (!typed.title.trim()) change({ title: titleFrom(document.name) });
  };
  // This is the last hook and has to stay above the early return for the list of kinds, since
  // React needs the same hooks in the same order on each render.
  const pick = useChange(choose, { failed: true });

  if (!kind) {
    return (
      <Sheet onClose={onClose} title="Add material" subtitle="What would you like to add?">
        <Section>
          {Object.entries(KINDS).map(([each, { example: _, ...row }]) => (
            <Row key={each} {...row} onPress={() => setKind(each as MaterialKind)} />
          ))}
        </Section>
      </Sheet>
    );
  }

  // From here on the kind is known, so the draft is complete and can be checked and saved.
  const draft = { ...typed, kind };
  // A newly picked file takes the place of the saved one on screen before anything is uploaded.
  // With neither, the form offers to choose a file.
  const file = picked
    ? { name: picked.file.name, mimeType: picked.file.mimeType, sizeBytes: picked.size }
    : material?.file;
  return (
    <Sheet
      onClose={onClose}
      // Slides may be on their way for minutes. What becomes of them is told wherever the teacher is by then.
      closableWhileBusy={!!picked}
      title={material ? 'Edit material' : KINDS[kind].title}
      footer={
        <Button
          label={save.busy && picked ? 'Uploading…' : material ? 'Save' : 'Add it'}
          disabled={!isReady(draft, !!picked || !!material?.fileId)}
          busy={save.busy}
          onPress={() => save.run(draft)}
        />
      }
    >
      {kind === 'FILE' && (
        <Section footer="PDF, PowerPoint (.ppt, .pptx), Word or Excel. Up to 50 MB for slides, 25 MB for documents.">
          {file ? (
            <MaterialRow
              material={{ id: '', kind, title: file.name, file }}
              accessory={<Text tone="accent">Replace</Text>}
              onPress={pick.run}
            />
          ) : (
            <Row
              icon="upload"
              hue="blue"
              title="Choose a file"
              detail="From the phone, iCloud or Google Drive"
              onPress={pick.run}
            />
          )}
        </Section>
      )}
      {kind === 'TEXT' && (
        <Field
          label="The note"
          required
          multiline
          style={{ minHeight: 180 }}
          value={typed.note}
          onChangeText={note => change({ note })}
        />
      )}
      {(kind === 'VIDEO' || kind === 'LINK') && (
        <Field
          {...(kind === 'VIDEO'
            ? {
                label: 'Video link',
                hint: 'YouTube and Vimeo links play for pupils straight away.',
                placeholder: 'https://www.youtube.com/watch?v=…',
              }
            : { label: 'Address', placeholder: 'https://' })}
          required
          problem={
            typed.address.trim() && !isAddress(typed.address)
              ? 'Give the whole address, starting with https://'
              : undefined
          }
          keyboardType="url"
          verbatim
          value={typed.address}
          onChangeText={address => change({ address })}
        />
      )}
      <Field
        label="Title"
        required
        problem={fieldProblems(save.failure).title}
        placeholder={KINDS[kind].example}
        value={typed.title}
        onChangeText={title => change({ title })}
      />
      {kind !== 'TEXT' && (
        <Field
          label="A line about it (optional)"
          placeholder="Read before Thursday’s lesson."
          value={typed.description}
          onChangeText={description => change({ description })}
        />
      )}
      <SelectField
        label="Chapter"
        options={[
          ...chapters.map(({ id, title }, index) => ({
            value: id,
            label: `Chapter ${index + 1}: ${chapterTitle(title)}`,
          })),
          { value: FOR_ALL, label: 'For the whole subject' },
        ]}
        value={typed.unitId ?? FOR_ALL}
        onChange={chosen => change({ unitId: chosen === FOR_ALL ? null : chosen })}
      />
      <SwitchField
        title="Pupils can see this"
        value={typed.isPublished}
        onChange={isPublished => change({ isPublished })}
      />
    </Sheet>
  );
}

/**
 * One choice of a file. Choosing the same document again makes a new object, which counts as a new
 * file and is uploaded again.
 */
interface Picked {
  file: PickedFile;
  size?: number;
}

/** The files that the school has already, for when the material itself could not be saved: lines are slow. */
const sent = new WeakMap<Picked, string>();

/**
 * Gives the id of the uploaded file, or undefined when nothing was picked. A second call with the
 * same object returns the remembered id without another upload.
 */
async function uploaded(picked: Picked | null): Promise<string | undefined> {
  if (!picked) return undefined;
  const known = sent.get(picked);
  if (known) return known;
  const { id } = await files.upload(picked.file, { entity: 'SubjectCurriculum', purpose: 'course-material' });
  // Reached only after the upload has succeeded, so a failed one is tried afresh at the next save.
  sent.set(picked, id);
  return id;
}
