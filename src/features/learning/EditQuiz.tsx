/*
 * Lets somebody change the title, opening time and closing time of a listed quiz. The three values
 * are copied into local state when the sheet mounts, edited there, and sent together in one
 * `useChange` call when Save is pressed. The sheet leaves through `onClose` once that call has
 * succeeded.
 */
import { useState } from 'react';
import { learning, type ListedQuiz } from '@/client/endpoints/learning';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { useChange } from '@/ui/useChange';

export function EditQuiz({ quiz, onClose }: { quiz: ListedQuiz; onClose: () => void }) {
  // `useState` reads its argument on the first render alone, so a newer `quiz` prop does not
  // overwrite what is being typed.
  const [title, setTitle] = useState(quiz.title);
  const [opensAt, setOpensAt] = useState(quiz.opensAt);
  const [closesAt, setClosesAt] = useState(quiz.closesAt);
  // The title is trimmed here just as in the check that disables Save: "  Unit 3 " goes out as
  // "Unit 3", and a title of blanks cannot be sent.
  const save = useChange(() => learning.updateQuiz(quiz.id, { title: title.trim(), opensAt, closesAt }), {
    writes: (now: ListedQuiz) => [now.title, now.opensAt, now.closesAt],
    touches: [['learning']],
    done: 'Quiz updated',
    failed: 'Not saved',
    onDone: onClose,
  });
  return (
    <Sheet
      onClose={onClose}
      title="Change this quiz"
      subtitle="The questions on it are untouched."
      footer={<Button label="Save" disabled={!title.trim()} busy={save.busy} onPress={save.run} />}
    >
      <Field
        label="Title"
        required
        problem={fieldProblems(save.failure).title}
        value={title}
        onChangeText={setTitle}
      />
      <DateTimeField
        label="Opens (optional)"
        clearable
        defaultTime="08:00"
        value={opensAt}
        onChange={setOpensAt}
      />
      <DateTimeField label="Closes (optional)" clearable value={closesAt} onChange={setClosesAt} />
    </Sheet>
  );
}
