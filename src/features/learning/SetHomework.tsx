/*
 * Collects a piece of homework in one form object and saves it to the course as a draft. The
 * chosen way of handing in decides which further fields are shown: file types and number of files,
 * or a word limit. On saving, `homeworkToSend` turns the typed values into the request, and a
 * refused save brings its problems back to the fields they concern. A title and a due time are
 * needed before the button works.
 */
import { View } from 'react-native';
import { learning } from '@/client/endpoints/learning';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { choicesOf } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { missingOf, StillMissing } from '@/ui/StillMissing';
import { SwitchRow } from '@/ui/SwitchRow';
import { space } from '@/ui/tokens';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { asksFor, HAND_IN_KINDS, homeworkToSend, NEW_HOMEWORK } from './work';

/**
 * Built once when the module loads, as the choices depend on nothing in the component.
 */
const KINDS = choicesOf(['HOMEWORK', 'PROJECT', 'ESSAY', 'PRACTICAL', 'PRESENTATION']);

/** Writes homework for a class, which sees it once it is set. */
export function SetHomework({ courseId, onClose }: { courseId: string; onClose: () => void }) {
  // `typed` holds the whole form, and `change` is given just the field that was edited, as in
  // `change({ title: text })`.
  const [typed, change] = useForm(NEW_HOMEWORK);
  // Worked out again on every render, so the fields below follow the kind of hand-in at once.
  // Hiding a field does not empty it: a word limit typed earlier is still in `typed` and is still
  // passed to `homeworkToSend`.
  const { takesFiles, takesText } = asksFor(typed.submissionKind);
  const { title, dueAt } = typed;

  const save = useSave({
    list: {
      queryKey: ['learning', 'assignments', courseId],
      // The homework of a course comes as part of the course itself, so the whole course is read
      // and its assignments are picked out.
      queryFn: async () => (await learning.course(courseId)).assignments,
    },
    // The due time is a parameter because in the form it can still be unset. The button checks
    // `dueAt` and hands it to `run`, so the body is built with a real moment and needs no cast.
    body: (dueBy: string) => homeworkToSend({ ...typed, dueAt: dueBy }),
    // The course id goes in here, but `updateAssignment` is passed as it is: an existing piece of
    // homework is found by its own id.
    add: body => learning.createAssignment(courseId, body),
    update: learning.updateAssignment,
    // The title is what identifies the homework; a different due time or kind does not make it
    // another one.
    isIt: (added, sent) => added.title === sent.title,
    touches: [['learning']],
    done: ['Saved as a draft', 'Set it when the class should see it.'],
    failed: 'Not saved',
    onDone: onClose,
  });
  // The problems are keyed by the names used in the request, which are not always those of the
  // form: what is typed as `fileTypes` gets its message from `allowedFileTypes`. A renamed request
  // field has to be renamed here too, or its message no longer shows.
  const problems = fieldProblems(save.failure);
  // An unset due time becomes '', the same as an empty title. `missing` both feeds the list in the
  // footer and disables the button.
  const missing = missingOf({ Title: title, Due: dueAt ?? '' });
  return (
    <Sheet
      onClose={onClose}
      title="Set homework"
      footer={
        <>
          <StillMissing fields={missing} />
          <Button
            label="Save as a draft"
            disabled={missing.length > 0}
            busy={save.busy}
            onPress={() => dueAt && save.run(dueAt)}
          />
        </>
      }
    >
      <Field
        label="Title"
        required
        problem={problems.title}
        value={title}
        onChangeText={text => change({ title: text })}
      />
      <SelectField label="Kind" options={KINDS} value={typed.kind} onChange={kind => change({ kind })} />
      <Field
        label="Marked out of"
        problem={problems.maxScore}
        figure="decimal"
        value={typed.maxScore}
        onChangeText={maxScore => change({ maxScore })}
      />
      <DateTimeField label="Due" required value={dueAt} onChange={moment => change({ dueAt: moment })} />
      <SelectField
        label="Handed in as"
        hint="What the class will be asked for. A practical carried to the classroom is one of these, not a gap."
        options={HAND_IN_KINDS}
        value={typed.submissionKind}
        onChange={submissionKind => change({ submissionKind })}
      />
      {takesFiles && (
        <View style={{ flexDirection: 'row', gap: space.md }}>
          <View style={{ flex: 3 }}>
            <Field
              label="File types (optional)"
              problem={problems.allowedFileTypes}
              hint="Empty accepts anything."
              placeholder="pdf, jpg"
              verbatim
              value={typed.fileTypes}
              onChangeText={fileTypes => change({ fileTypes })}
            />
          </View>
          <View style={{ flex: 2 }}>
            <Field
              label="How many files"
              problem={problems.maxFiles}
              figure="count"
              value={typed.maxFiles}
              onChangeText={maxFiles => change({ maxFiles })}
            />
          </View>
        </View>
      )}
      {takesText && (
        <Field
          label="Word limit (optional)"
          problem={problems.maxWords}
          placeholder="No limit"
          figure="count"
          value={typed.maxWords}
          onChangeText={maxWords => change({ maxWords })}
        />
      )}
      <Card padded={false}>
        <SwitchRow
          title="Accept late work"
          detail="Late work is always marked as late, whichever you choose."
          value={typed.allowsLate}
          onChange={allowsLate => change({ allowsLate })}
        />
        <SwitchRow
          title="A group project"
          detail="Each group hands in once, through its leader. Form the groups on the Groups tab."
          value={typed.isGroupWork}
          onChange={isGroupWork => change({ isGroupWork })}
        />
      </Card>
      <Field
        label="Instructions (optional)"
        multiline
        value={typed.instructions}
        onChangeText={instructions => change({ instructions })}
      />
    </Sheet>
  );
}
