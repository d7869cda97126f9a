/*
 * Creates the draft of a quiz, either for one class or for the whole year group, and then opens
 * the page of that quiz. The form values and the scope are kept apart, because the scope selects
 * the endpoint while the form becomes the quiz itself. After a save, the id that came back leads
 * on to the next page, so both adding and updating must return one.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { path } from '@/client/adapter';
import { learning, type CourseDetail } from '@/client/endpoints/learning';
import { fieldProblems } from '@/client/fieldProblems';
import { Button } from '@/ui/Button';
import { DateTimeField } from '@/ui/DateTimeField';
import { Field } from '@/ui/Field';
import { FieldPair } from '@/ui/FieldPair';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { gradeNameOf } from './ClassQuizzes';
import { NEW_QUIZ, quizToSend } from './work';

type SetQuizProps = {
  /**
   * Supplies both ids that a save may need: its own `id` for a class quiz and its `curriculumId`
   * for one that the year group sits.
   */
  course: CourseDetail;
  /** Who writes the syllabus may have the whole year group sit it. */
  writesSyllabus: boolean;
  onClose: () => void;
};

/** The frame of a quiz. Its questions are written on the page that opens next. */
export function SetQuiz({ course, writesSyllabus, onClose }: SetQuizProps) {
  const [typed, change] = useForm(NEW_QUIZ);
  // Starts as the class alone. The picker is drawn only for those who write the syllabus, so for
  // everybody else it stays that way.
  const [scope, setScope] = useState<'CLASS' | 'GRADE'>('CLASS');
  const className = course.section.name;

  const save = useSave({
    list: {
      queryKey: ['learning', 'quizzes', course.id],
      // Quizzes are read as part of the course, so the course is fetched and the rest of it is
      // dropped.
      queryFn: async () => (await learning.course(course.id)).quizzes,
    },
    // Scope and quiz travel side by side: `add`, `isIt` and `about` read the scope, while the
    // endpoints receive `quiz` alone.
    body: () => ({ scope, quiz: quizToSend(typed) }),
    // 'GRADE' creates the quiz under the curriculum and anything else under the course. The two
    // ids are not interchangeable.
    add: ({ scope: whose, quiz }) =>
      whose === 'GRADE'
        ? learning.createQuiz(course.curriculumId, quiz)
        : learning.createClassQuiz(course.id, quiz),
    // The scope is left out, since an update cannot move a quiz between class and year group. The
    // id is returned by hand so that `leave` finds it here just as it does after `add`.
    update: async (id, { quiz }) => {
      await learning.updateQuiz(id, quiz);
      return { id };
    },
    // The title alone would not do: a class quiz "Fractions" and a year group quiz "Fractions" are
    // two different ones.
    isIt: (added, sent) => added.scope === sent.scope && added.title === sent.quiz.title,
    // A quiz stays with those for whom it was set.
    about: sent => sent.scope,
    touches: [['learning']],
    done: ['Saved as a draft', 'Write the questions, then publish it.'],
    failed: 'Could not set it',
    onDone: onClose,
    // Uses the id from the saved answer, because a new quiz has none before that.
    leave: ({ id }) => router.push(path('/learning/quizzes', id)),
  });
  // Keyed by the names in the request, so `timeLimit` in the form shows the problem of
  // `timeLimitMinutes`, and `passMark` that of `passMarkPercent`.
  const problems = fieldProblems(save.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Set a quiz"
      subtitle={`${writesSyllabus ? '' : `For ${className} only. `}The frame now, the questions next. Nobody sees it until you publish it.`}
      footer={
        <Button
          label="Save and write the questions"
          disabled={!typed.title.trim()}
          busy={save.busy}
          onPress={save.run}
        />
      }
    >
      {writesSyllabus && (
        <SelectField
          label="Who sits it"
          options={[
            { value: 'CLASS', label: `${className} only` },
            {
              value: 'GRADE',
              label: `Every class in ${gradeNameOf(course.section)}`,
              detail: 'Part of the syllabus you write',
            },
          ]}
          value={scope}
          onChange={setScope}
        />
      )}
      <Field
        label="Title"
        required
        problem={problems.title}
        value={typed.title}
        onChangeText={title => change({ title })}
      />
      <FieldPair hinted>
        <Field
          label="Time limit"
          problem={problems.timeLimitMinutes}
          hint="Minutes. Empty for none."
          placeholder="No limit"
          figure="count"
          value={typed.timeLimit}
          onChangeText={timeLimit => change({ timeLimit })}
        />
        <Field
          label="Attempts each"
          problem={problems.maxAttempts}
          figure="count"
          value={typed.attempts}
          onChangeText={attempts => change({ attempts })}
        />
      </FieldPair>
      <Field
        label="Pass mark (%)"
        problem={problems.passMarkPercent}
        figure="decimal"
        value={typed.passMark}
        onChangeText={passMark => change({ passMark })}
      />
      <DateTimeField
        label="Closes (optional)"
        clearable
        value={typed.closesAt}
        onChange={closesAt => change({ closesAt })}
      />
      <Field
        label="Instructions (optional)"
        multiline
        value={typed.instructions}
        onChangeText={instructions => change({ instructions })}
      />
    </Sheet>
  );
}
