/*
 * Shows the sheet on which a teacher writes one question for a quiz and saves it. The whole draft
 * sits in one form state in AddQuestion; Options and OptionLine keep none of it and hand each
 * change back up as a new options array. The chosen kind decides which fields appear, while
 * questionDraft judges whether the draft is ready and shapes what is sent. On saving, the paper is
 * looked up first, so that the new question gets its place behind those already there.
 */
import { useQueryClient } from '@tanstack/react-query';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { learning, type QuestionKind } from '@/client/endpoints/learning';
import { fieldProblems } from '@/client/fieldProblems';
import { tap } from '@/device/haptics';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Field } from '@/ui/Field';
import { useBox } from '@/ui/FieldFrame';
import { Icon } from '@/ui/Icon';
import { changedAt } from '@/ui/lists';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space, type, usePalette } from '@/ui/tokens';
import { useForm } from '@/ui/useForm';
import { useSave } from '@/ui/useSave';
import { useWritten } from '@/ui/written';
import {
  hasOptions,
  isReady,
  NEW_QUESTION,
  nextPlace,
  questionToSend,
  ticked,
  type OptionDraft,
  type QuestionDraft,
} from './questionDraft';
import { quizQuery } from './quizQuery';

/**
 * The kind picked here steers the rest of the sheet: SHORT_ANSWER brings the box of accepted
 * answers, TRUE_FALSE a picker with two values, and the other two the list of options that
 * hasOptions asks about.
 */
const KINDS: { value: QuestionKind; label: string }[] = [
  { value: 'MULTIPLE_CHOICE', label: 'One right answer' },
  { value: 'MULTIPLE_ANSWER', label: 'Several right answers' },
  { value: 'TRUE_FALSE', label: 'True or false' },
  { value: 'SHORT_ANSWER', label: 'Short written answer' },
];

export function AddQuestion({ quizId, onClose }: { quizId: string; onClose: () => void }) {
  // Each field hands `change` just the part it edits, so a new field needs an entry in
  // NEW_QUESTION and no state of its own.
  const [typed, change] = useForm(NEW_QUESTION);
  const { kind, isTrue } = typed;
  const cache = useQueryClient();
  // One query object serves both as the list given to useSave and as the source of the next place,
  // so both go by the same cache key.
  const paper = quizQuery(quizId);
  const add = useSave({
    list: paper,
    body: () => questionToSend(typed),
    // The draft carries no sequence, so it is added here, at the last moment. With an infinite
    // staleTime the cached paper is used however old it is, unless it has been invalidated or is
    // missing; then it is fetched before the question goes out.
    add: async question => {
      // The page may still show the paper without the question before this one.
      const { questions } = await cache.fetchQuery({ ...paper, staleTime: Infinity });
      // The place is the larger of the count and the highest sequence plus one. With 0 and 2 left
      // on the paper, the count alone would give 2, which is taken; this gives 3.
      return learning.addQuestion(quizId, { ...question, sequence: nextPlace(questions) });
    },
    // Kind and prompt alone settle whether two questions are the same. Different marks, options or
    // explanation do not tell them apart, so a second question with the same wording and kind
    // counts as the first. The prompt sent has already been trimmed by questionToSend.
    isIt: (added, sent) => added.kind === sent.kind && added.prompt === sent.prompt,
    touches: [['learning']],
    done: 'Question added',
    failed: 'Could not add it',
    onDone: onClose,
  });
  // Just two fields below show a problem from a failed save: the marks, and the accepted answers
  // under the name `acceptedAnswers`, which the draft calls `accepted`.
  const problems = fieldProblems(add.failure);
  return (
    <Sheet
      onClose={onClose}
      title="Add a question"
      footer={<Button label="Add it" disabled={!isReady(typed)} busy={add.busy} onPress={add.run} />}
    >
      <View style={styles.line}>
        <View style={{ flex: 2 }}>
          <SelectField
            label="Kind"
            options={KINDS}
            value={kind}
            onChange={chosen => change({ kind: chosen })}
          />
        </View>
        <View style={{ flex: 1 }}>
          <Field
            label="Marks"
            problem={problems.points}
            figure="decimal"
            value={typed.points}
            onChangeText={points => change({ points })}
          />
        </View>
      </View>
      <Field
        label="Question"
        required
        multiline
        value={typed.prompt}
        onChangeText={prompt => change({ prompt })}
      />
      {kind === 'SHORT_ANSWER' && (
        <Field
          label="Accepted answers"
          required
          problem={problems.acceptedAnswers}
          hint="One per line. Matched with case and spaces ignored — anything more forgiving needs a person, and those come to you to mark."
          placeholder={'Addis Ababa\nAddis Abeba'}
          multiline
          value={typed.accepted}
          onChangeText={accepted => change({ accepted })}
        />
      )}
      {kind === 'TRUE_FALSE' && (
        <SelectField
          label="The right answer"
          options={[
            { value: 'true', label: 'True' },
            { value: 'false', label: 'False' },
          ]}
          value={String(isTrue) as 'true' | 'false'}
          onChange={answer => change({ isTrue: answer === 'true' })}
        />
      )}
      {hasOptions(kind) && <Options typed={typed} onChange={options => change({ options })} />}
      <Field
        label="Explanation (optional)"
        hint="Shown after the attempt, where the quiz reveals answers."
        multiline
        value={typed.explanation}
        onChangeText={explanation => change({ explanation })}
      />
      {hasOptions(kind) && typed.prompt.trim() && !isReady(typed) && (
        <Banner tone="caution" title="Give at least two options and tick a right one." />
      )}
    </Sheet>
  );
}

/**
 * These bound the rows on the sheet, not the filled options. At two rows the remove buttons go,
 * and at ten the button for another option goes. isReady counts for itself and skips blank rows,
 * so two rows with one left empty are still not enough.
 */
const FEWEST = 2;
const MOST = 10;

/**
 * A draft option has no id, so a row is known by its position: `place` is the key as well as the
 * index for ticking, typing and removing. After the second of three rows is removed, the third
 * takes over its number and its key. The array from the draft is never changed in place; each
 * handler passes on a new one.
 */
function Options({ typed, onChange }: { typed: QuestionDraft; onChange: (options: OptionDraft[]) => void }) {
  const { kind, options } = typed;
  // This has to agree with `ticked`, which makes the same distinction: for this kind a tap flips
  // one option, for the other it leaves the tapped option as the only right one.
  const severalRight = kind === 'MULTIPLE_ANSWER';
  return (
    <View style={{ gap: space.sm }}>
      <Text variant="footnote" tone="secondary">
        {`Options · ${severalRight ? 'tick every right one' : 'tick the right one'}`}
      </Text>
      {options.map((option, place) => (
        <OptionLine
          key={place}
          number={place + 1}
          option={option}
          isRound={!severalRight}
          onTick={() => onChange(ticked(typed, place))}
          onType={label => onChange(changedAt(options, place, { label }))}
          onRemove={
            options.length > FEWEST
              ? () => onChange(options.filter((_, index) => index !== place))
              : undefined
          }
        />
      ))}
      {options.length < MOST && (
        <Button
          variant="plain"
          icon="plus"
          label="Another option"
          onPress={() => onChange([...options, { label: '', isCorrect: false }])}
        />
      )}
    </View>
  );
}

type OptionLineProps = {
  number: number;
  option: OptionDraft;
  /** Only one can be right. */
  isRound: boolean;
  onTick: () => void;
  /**
   * Gets the text exactly as typed. Trimming waits until the draft is judged or sent, since
   * trimming on each keystroke would swallow the space between two words.
   */
  onType: (label: string) => void;
  /**
   * Left out while the list is at its fewest rows, and the row then draws no remove button.
   */
  onRemove?: () => void;
};

function OptionLine({ number, option, isRound, onTick, onType, onRemove }: OptionLineProps) {
  const palette = usePalette();
  const box = useBox();
  const { label, isCorrect } = option;
  const markWritten = useWritten(label);
  // Builds a press handler and runs nothing itself: the haptic tap and then the action happen on
  // the press. Calling the action directly in the markup would change the draft during rendering.
  const withTap = (action: () => void) => () => {
    tap();
    action();
  };
  return (
    <View style={[styles.line, { alignItems: 'center' }]}>
      <Pressable
        role={isRound ? 'radio' : 'checkbox'}
        aria-label={`Option ${number} is correct`}
        aria-checked={isCorrect}
        hitSlop={10}
        onPress={withTap(onTick)}
        style={[
          styles.marker,
          { borderRadius: isRound ? 14 : 8 },
          isCorrect
            ? { backgroundColor: palette.positive, borderColor: palette.positive }
            : { borderColor: palette.tertiaryLabel },
        ]}
      >
        {isCorrect && <Icon name="tick" size={17} color={palette.canvas} strokeWidth={3} />}
      </Pressable>
      <TextInput
        aria-label={`Option ${number}`}
        placeholder={`Option ${number}`}
        placeholderTextColor={palette.tertiaryLabel}
        selectionColor={palette.accent}
        value={label}
        onChangeText={text => {
          markWritten();
          onType(text);
        }}
        style={[type.body, box, styles.text, { color: palette.label }]}
      />
      {onRemove && (
        <Pressable
          role="button"
          aria-label="Remove this option"
          hitSlop={10}
          onPress={withTap(onRemove)}
          style={styles.remove}
        >
          <Icon name="x" size={18} color={palette.secondaryLabel} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * The marker is 28 wide, so the radius of 14 set in OptionLine makes it a full circle for a single
 * right answer, and 8 leaves a rounded box for several. `line` is shared by the row of kind and
 * marks and by the option rows.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: space.md },
  marker: { width: 28, height: 28, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  text: { flex: 1, minWidth: 0, paddingHorizontal: 14 },
  remove: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
});
