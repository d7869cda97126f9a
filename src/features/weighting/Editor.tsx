/*
 * Lets a teacher set what share of the marks each kind of work carries in one year group. What is
 * shown is the saved scheme with the unsaved edits laid over it; both come in as props, and each
 * keystroke goes back out through edit. The total and the advice are derived again on every render
 * and steer the pill, the bar, the banner and the save button. A save sends the whole draft, puts
 * the answer into the query cache and then settles the edits that were sent.
 */
import { useQueryClient } from '@tanstack/react-query';
import { StyleSheet, View } from 'react-native';
import { gradebook } from '@/client/endpoints/gradebook';
import type { AssessmentType } from '@/domain/academic';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { FigureBox } from '@/ui/FigureBox';
import { IconButton } from '@/ui/IconButton';
import { Pill } from '@/ui/Pill';
import { ProgressBar } from '@/ui/Progress';
import { Row } from '@/ui/Row';
import { goneFrom } from '@/ui/schoolLists';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { space, usePalette } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import type { useEdits } from '@/ui/useEdits';
import { useSheet } from '@/ui/useSheet';
import {
  adviceOn,
  counted,
  draftOf,
  isSlip,
  totalOf,
  type WeightingDraft,
  type WeightingScheme,
  type WeightLine,
} from './draft';
import { kindOf, KINDS } from './kinds';
import { weightingsQuery } from './weightingsQuery';

type EditorProps = {
  /**
   * Goes into the query key as well as the request, so it has to be the id under which the parent
   * loaded its schemes; otherwise the saved scheme lands in another cache entry and the parent
   * doesn't show it.
   */
  yearId: string;
  gradeLevelId: string;
  levelName: string;
  /** The teacher's weighting of this year group, if there is one. */
  existing?: WeightingScheme;
  /** What is changed of it and not saved yet. */
  changes: ReturnType<typeof useEdits<WeightingDraft>>;
};

/**
 * Adds up to 100, so this start can be saved as it stands. The array is shared by every use, which
 * works because changes below build new arrays and never write into this one.
 */
const USUAL: WeightLine[] = [
  { type: 'QUIZ', weight: '20' },
  { type: 'MIDTERM_EXAM', weight: '30' },
  { type: 'FINAL_EXAM', weight: '50' },
];

/**
 * Beginnings of query keys. 'weighting' covers the teacher's own schemes, the year groups and the
 * overview of the school, whose keys all start with it.
 */
const touches = [['weighting'], ['gradebook']];

export function Editor({ yearId, gradeLevelId, levelName, existing, changes }: EditorProps) {
  const cache = useQueryClient();
  const mine = weightingsQuery(yearId);
  const { edits, isEdited, edit, settle } = changes;
  // Edits win field by field, not line by line: once one share is changed, edits.lines replaces
  // the whole saved list, while an untouched note still comes from the saved scheme.
  const draft = { ...draftOf(existing), ...edits };
  const { lines, note } = draft;

  const adding = useSheet();
  // Shares are text until here, where counted turns them into numbers: '12.5' goes out as 12.5 and
  // an empty field as 0. A note of nothing but spaces is left out of the request.
  const save = useChange(
    (sent: WeightingDraft) =>
      gradebook.saveWeighting<WeightingScheme>({
        academicYearId: yearId,
        gradeLevelId,
        components: sent.lines.map(({ type, weight }) => ({ type, weight: counted(weight) })),
        note: sent.note.trim() || undefined,
      }),
    {
      touches,
      done: ({ gradeLevel }) => [
        `${gradeLevel.name} weighting saved`,
        'It applies to every class you take in that year group, from the next time results are computed.',
      ],
      failed: 'That weighting did not save',
      // The cache is written before the edits are settled, so that the saved scheme already stands
      // beneath the draft when they go. The scheme with the same id is dropped first, so saving
      // again replaces it instead of listing it twice; with nothing cached, the list starts with
      // this one.
      onDone: (saved, sent) => {
        cache.setQueryData<{ items: WeightingScheme[] }>(mine.queryKey, known => ({
          items: [...(known?.items ?? []).filter(({ id }) => id !== saved.id), saved],
        }));
        settle(sent);
      },
    },
  );
  const remove = useChange((id: string) => gradebook.removeWeighting(id), {
    touches,
    done: [
      'Weighting removed',
      'Results already issued are untouched — this changes what the next computation does.',
    ],
    failed: 'It could not be removed',
    lookUp: goneFrom(mine),
    onDone: () => settle(edits),
    waits: true,
  });

  // A new line starts empty and counts as 0, so the total doesn't move: 20, 30 and 50 with an
  // empty fourth still make 100 and can be saved.
  const add = (type: AssessmentType) => edit({ lines: [...lines, { type, weight: '' }] });
  const total = totalOf(lines);
  // Null only when the total is 100 and every share reads as a plain number. '50,5' and '50' total
  // 100, because the comma ends the number, yet still get advice and block the save. With no lines
  // the total is 0, so an empty weighting can't be saved either; its banner is held back in favour
  // of the one that says nothing is chosen.
  const advice = adviceOn(lines);
  // Offers only kinds that have no line yet. That keeps a kind from being added twice, which
  // matters because the lines use their type as React key.
  const left = KINDS.filter(({ type }) => !lines.some(line => line.type === type));

  return (
    <Card gap="lg">
      <View style={styles.head}>
        <View style={{ flex: 1, gap: 2 }}>
          <Text variant="headline">{levelName}</Text>
          <Text variant="footnote" tone="secondary">
            Every class you take in this year group is marked this way.
          </Text>
        </View>
        <Pill label={`${total}% of 100`} tone={advice ? 'caution' : 'positive'} />
      </View>
      <ProgressBar value={total} hue={!advice ? 'green' : total > 100 ? 'rose' : 'amber'} />
      {lines.length === 0 && (
        <Banner
          title="Nothing chosen yet"
          detail="Results in this year group are computed with the school’s default coursework and examination split. Add the kinds of work you actually set."
        />
      )}
      {lines.length > 0 && (
        <View>
          {lines.map(line => (
            <Line
              key={line.type}
              line={line}
              onChange={weight =>
                edit({ lines: lines.map(other => (other === line ? { ...line, weight } : other)) })
              }
              onRemove={() => edit({ lines: lines.filter(other => other !== line) })}
            />
          ))}
        </View>
      )}
      {left.length > 0 && (
        <ButtonPair>
          <Button variant="tinted" icon="plus" label="Add a kind of work" onPress={() => adding.open()} />
          {lines.length === 0 && (
            <Button
              variant="outline"
              label="Start from 20 / 30 / 50"
              onPress={() => edit({ lines: USUAL })}
            />
          )}
        </ButtonPair>
      )}
      <Field
        label="Why this split (optional)"
        hint="Read by whoever reviews these results."
        multiline
        maxLength={1000}
        value={note}
        onChangeText={text => edit({ note: text })}
      />
      {lines.length > 0 && advice && <Banner tone="caution" title={advice} />}
      <Button
        label="Save weighting"
        disabled={!!advice || !isEdited}
        busy={save.busy}
        onPress={() => save.run(draft)}
      />
      {existing && (
        <Button
          variant="destructive"
          label="Remove it"
          busy={remove.busy}
          onPress={() => remove.run(existing.id)}
        />
      )}
      {adding.show((_, close) => (
        <Sheet onClose={close} title="Add a kind of work">
          <Card padded={false}>
            {left.map(({ type, label, hint }) => (
              <Row
                key={type}
                title={label}
                detail={hint}
                onPress={() => {
                  // One tap adds one kind: the sheet closes, and the chosen kind is missing from
                  // the list when it is next opened.
                  close();
                  add(type);
                }}
              />
            ))}
          </Card>
        </Sheet>
      ))}
    </Card>
  );
}

/**
 * The line holds no state. It hands up the text as typed, and the parent finds the line to replace
 * or drop by object identity, so it must be given the very object from the list.
 */
type LineProps = { line: WeightLine; onChange: (weight: string) => void; onRemove: () => void };

/** One kind of work with its share. */
function Line({ line, onChange, onRemove }: LineProps) {
  const palette = usePalette();
  // A type that isn't among KINDS comes back with the type as its label and an empty hint, and the
  // hint's row is then left out.
  const { label, hint } = kindOf(line.type);
  return (
    <View style={[styles.line, { borderBottomColor: palette.separator }]}>
      <View style={{ flex: 1, gap: 2 }}>
        <Text>{label}</Text>
        {!!hint && (
          <Text variant="footnote" tone="secondary">
            {hint}
          </Text>
        )}
      </View>
      <FigureBox
        label={`${label} weight`}
        value={line.weight}
        isWrong={isSlip(line)}
        onChangeText={onChange}
      />
      <Text tone="secondary">%</Text>
      <IconButton icon="x" label={`Remove ${label}`} onPress={onRemove} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: space.md },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingVertical: space.sm,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
});
