/*
 * A sheet that sets one piece of work for a given class and term. The figures are kept as typed
 * text and read as numbers when the body is built for saving. useSave receives that body with the
 * calls to add and to update, and its failure comes back as problems beside the fields and a
 * general error on top. Finishing the save closes the sheet.
 */
import { useState } from 'react';
import { assessment } from '@/client/endpoints/assessment';
import { fieldProblems } from '@/client/fieldProblems';
import type { AssessmentType } from '@/domain/academic';
import { Button } from '@/ui/Button';
import { DateField } from '@/ui/DateField';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { readFigure } from '@/ui/figure';
import { FormProblem } from '@/ui/FormProblem';
import { optionsOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useSave } from '@/ui/useSave';
import { typeLabel } from './types';
import { workQuery, type SetWork } from './work';

export type ComposeProps = {
  sectionId: string;
  sectionName: string;
  gradeName: string;
  termId: string;
  termName: string;
  subjects: readonly { id: string; name: string }[];
  /** The subject whose mark book led here. */
  subjectId?: string;
  /** What may be set: the kinds of work that the teacher's weighting counts. */
  components: readonly { type: string; weight: number | string }[];
  onClose: () => void;
};

/** Sets a class a piece of work. */
export function Compose(props: ComposeProps) {
  // The subjectId prop is not unpacked here because the state below takes that name; it is read as
  // props.subjectId.
  const { sectionId, sectionName, gradeName, termId, termName, subjects, components, onClose } = props;
  const [title, setTitle] = useState('');
  // Worked out once, when the sheet opens. A subject that is not among those offered gives way to
  // the first one, and an empty list gives an empty id.
  const [subjectId, setSubjectId] = useState(
    () => (subjects.find(({ id }) => id === props.subjectId) ?? subjects[0])?.id ?? '',
  );
  const [type, setType] = useState(components[0]?.type ?? '');
  const [maxScore, setMaxScore] = useState('100');
  const [weight, setWeight] = useState('1');
  const [dueOn, setDueOn] = useState<string | null>(null);
  const [notes, setNotes] = useState('');

  const nameOf = (id: string) => subjects.find(subject => subject.id === id)?.name;
  const create = useSave({
    list: workQuery(sectionId, termId),
    // Title and notes are trimmed, and blank notes become undefined instead of an empty string. An
    // emptied weight is sent as 1.
    body: () => ({
      subjectId,
      type: type as AssessmentType,
      title: title.trim(),
      description: notes.trim() || undefined,
      maxScore: readFigure(maxScore),
      // With no weight at all it would count for nothing, and nobody could change that any more.
      weight: weight.trim() ? readFigure(weight) : 1,
      dueOn: dueOn ?? undefined,
    }),
    // The body holds neither the class nor the term, so both are added here.
    add: work => assessment.create<SetWork>({ sectionId, termId, ...work }),
    // The subject is taken out, so an update never sends it. Blank notes go out as an empty string
    // here, which states that there are none instead of leaving the field unmentioned.
    update: (id, { subjectId: _, ...work }) =>
      assessment.update<SetWork>(id, { ...work, description: work.description ?? '' }),
    // Recognises the work that was sent by title, type and subject. The form holds the id of the
    // subject and the comparison is by name, hence nameOf. The title in `sent` is already trimmed;
    // score, weight and due date play no part.
    isIt: (work, sent) =>
      work.title === sent.title && work.type === sent.type && work.subject?.name === nameOf(sent.subjectId),
    about: sent => sent.subjectId,
    touches: [['assessment'], ['gradebook']],
    done: ['Set', 'It is in the mark book, ready for marks.'],
    onDone: onClose,
  });

  // Problems are looked up by the names used in the body, which is why the notes field reads
  // `description`.
  const problems = fieldProblems(create.failure);
  // The share of the whole type in the result, such as 30 for "30% of the result". It is not the
  // Weight typed below, which sets this piece against others of its type. A type outside the
  // components has no share, and the hint is left out.
  const share = components.find(part => part.type === type)?.weight;
  // The button counts the trimmed title, so a single letter between spaces is still too short.
  return (
    <Sheet
      onClose={onClose}
      title="Set a piece of work"
      subtitle={`${sectionName} · ${termName}`}
      footer={
        <Button label="Set it" disabled={title.trim().length < 2} busy={create.busy} onPress={create.run} />
      }
    >
      <FormProblem error={create.error} />
      <Field
        required
        label="Title"
        atLeast={2}
        placeholder="Chapter 3 quiz"
        problem={problems.title}
        value={title}
        onChangeText={setTitle}
      />
      <SelectField label="Subject" options={optionsOf(subjects)} value={subjectId} onChange={setSubjectId} />
      <SelectField
        label="Type"
        hint={
          share === undefined ? undefined : `${share}% of the result, under your weighting for ${gradeName}`
        }
        options={components.map(part => ({
          value: part.type,
          label: `${typeLabel(part.type)} · ${part.weight}%`,
        }))}
        value={type}
        onChange={setType}
      />
      <FieldPair hinted>
        <Field
          label="Out of"
          hint="The highest possible mark."
          problem={problems.maxScore}
          figure="decimal"
          selectTextOnFocus
          value={maxScore}
          onChangeText={setMaxScore}
        />
        <Field
          label="Weight"
          hint="Against the same type. 1 is equal."
          problem={problems.weight}
          figure="decimal"
          selectTextOnFocus
          value={weight}
          onChangeText={setWeight}
        />
      </FieldPair>
      <DateField label="Due (optional)" clearable value={dueOn} onChange={setDueOn} />
      <Field
        label="Notes (optional)"
        multiline
        problem={problems.description}
        value={notes}
        onChangeText={setNotes}
      />
    </Sheet>
  );
}
