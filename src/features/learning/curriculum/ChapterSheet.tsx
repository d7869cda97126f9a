/*
 * Adds a chapter to a syllabus or edits an existing one, depending on whether a chapter is passed
 * in. The fields are local state filled once when the sheet opens; Save gathers them into one
 * body, which goes to either the add or the update call. Both calls pass through the same syllabus
 * helper, and the sheet closes when the save is done.
 */
import { useState } from 'react';
import { learning, type Chapter } from '@/client/endpoints/learning';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useSave } from '@/ui/useSave';
import { syllabusQuery, touchesOf, useShowSyllabus } from './useSyllabusChanges';

type ChapterSheetProps = {
  syllabusId: string;
  /** None for a new one. */
  chapter?: Chapter;
  onClose: () => void;
};

export function ChapterSheet({ syllabusId, chapter, onClose }: ChapterSheetProps) {
  const [title, setTitle] = useState(chapter?.title ?? '');
  const [description, setDescription] = useState(chapter?.description ?? '');
  const [startsOn, setStartsOn] = useState(chapter?.startsOn ?? null);
  const [endsOn, setEndsOn] = useState(chapter?.endsOn ?? null);
  // A new chapter begins visible to pupils; an existing one keeps its setting.
  const [isPublished, setPublished] = useState(chapter?.isPublished ?? true);

  const show = useShowSyllabus(syllabusId);
  const save = useSave({
    list: syllabusQuery(syllabusId),
    id: chapter?.id,
    // Blank text becomes null here, and a cleared date is null already, so an update can empty a
    // field that was filled before.
    body: () => ({
      title: title.trim(),
      description: description.trim() || null,
      startsOn,
      endsOn,
      isPublished,
    }),
    // The add call takes left-out fields where the update takes null, so each null turns into
    // undefined: a new chapter without dates is sent with neither startsOn nor endsOn set.
    add: sent =>
      show(
        learning.addUnit(syllabusId, {
          ...sent,
          description: sent.description ?? undefined,
          startsOn: sent.startsOn ?? undefined,
          endsOn: sent.endsOn ?? undefined,
        }),
      ),
    update: (id, sent) => show(learning.updateUnit(syllabusId, id, sent)),
    // Chapters are told from materials by having no 'kind'. Without that test, a material called
    // 'Trigonometry' would match a chapter of the same title. The sent title is trimmed already.
    isIt: (item, sent) => !('kind' in item) && item.title === sent.title,
    touches: touchesOf(syllabusId),
    done: chapter ? 'Chapter saved' : 'Chapter added at the end',
    failed: 'Not saved',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title={chapter ? 'Edit chapter' : 'Add a chapter'}
      footer={
        <Button
          label={chapter ? 'Save' : 'Add chapter'}
          disabled={!title.trim()}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      <Field
        label="Chapter title"
        required
        problem={fieldProblems(save.failure).title}
        placeholder="Trigonometry"
        value={title}
        onChangeText={setTitle}
      />
      <Field label="What it covers (optional)" multiline value={description} onChangeText={setDescription} />
      <DateField label="Roughly from (optional)" clearable value={startsOn} onChange={setStartsOn} />
      <DateField
        label="Roughly until (optional)"
        clearable
        minimum={startsOn ?? undefined}
        value={endsOn}
        onChange={setEndsOn}
      />
      <SwitchField
        title="Pupils can see this chapter"
        detail="Once the syllabus is published. Turn it off to prepare a chapter ahead of time."
        value={isPublished}
        onChange={setPublished}
      />
    </Sheet>
  );
}
