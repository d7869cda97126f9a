import { useState } from 'react';
import { learning, type Chapter } from '@/client/endpoints/learning';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { SwitchField } from '@/ui/SwitchRow';
import { useSyllabusChange } from './useSyllabusChanges';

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
  const [isPublished, setPublished] = useState(chapter?.isPublished ?? true);

  const save = useSyllabusChange(
    syllabusId,
    () => {
      const content = { title: title.trim(), isPublished };
      const about = description.trim();
      return chapter
        ? learning.updateUnit(syllabusId, chapter.id, {
            ...content,
            description: about || null,
            startsOn,
            endsOn,
          })
        : learning.addUnit(syllabusId, {
            ...content,
            description: about || undefined,
            startsOn: startsOn ?? undefined,
            endsOn: endsOn ?? undefined,
          });
    },
    {
      done: chapter ? 'Chapter saved' : 'Chapter added at the end',
      failed: 'Not saved',
      adds: chapter ? undefined : item => !('kind' in item) && item.title === title.trim(),
      onDone: onClose,
    },
  );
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
      <Field label="Chapter title" placeholder="Trigonometry" value={title} onChangeText={setTitle} />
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
