/*
 * Draws one pupil's line, with an absent switch and a box for the mark. What is shown is the
 * unsaved edit if there is one, else the saved score, and both controls write back through
 * edits.set under the pupil's id. The box also enters itself in the shared fields map, where
 * MarkLines looks for the next one to focus. An exempt pupil gets a pill in place of both
 * controls.
 */
import { useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, View, type TextInput } from 'react-native';
import { tap } from '@/device/haptics';
import { savedLine, slipIn, type Edits } from '@/features/gradebook/edits';
import type { Decimal, MarkRow, Score } from '@/features/gradebook/markGrid';
import { useI18n } from '@/i18n/app';
import { FigureBox } from '@/ui/FigureBox';
import { Person } from '@/ui/Person';
import { Pill } from '@/ui/Pill';
import { space, usePalette } from '@/ui/tokens';

type MarkLineProps = {
  row: MarkRow;
  score?: Score;
  maxScore: Decimal;
  edits: Edits;
  isEditable: boolean;
  isLast: boolean;
  /** Where the line leaves its field for others to focus, while it takes typing. */
  fields: Map<string, TextInput>;
  onNext: () => void;
};

/** One pupil's mark. */
export function MarkLine({ row, score, maxScore, edits, isEditable, isLast, fields, onNext }: MarkLineProps) {
  const { t } = useI18n();
  const palette = usePalette();
  const { studentId, name, studentNumber } = row;
  // The snapshot is this pupil's own entry, so the line redraws when that entry is replaced, not
  // merely because another pupil's mark was typed.
  const edited = useSyncExternalStore(edits.subscribe, () => edits.lines().get(studentId));
  // An edit replaces the saved line as a whole, even when its value is empty. A saved 12 that has
  // been rubbed out therefore stays blank and does not come back.
  const { value, absent } = edited ?? savedLine(score);
  // An absent pupil's box is shut, which also keeps it out of fields, so the keyboard's next key
  // passes over it.
  const takesTyping = isEditable && !absent;
  return (
    <View style={[styles.line, { borderBottomColor: palette.separator }]}>
      <Person name={name} detail={studentNumber} />
      {score?.isExempt ? (
        <Pill label={t('marks.exempt')} />
      ) : (
        <>
          <Pressable
            role="switch"
            aria-label={`${t('marks.absent')}, ${name}`}
            aria-checked={absent}
            disabled={!isEditable}
            onPress={() => {
              tap();
              // Marking absent clears the figure, so no line holds both. After "17" is typed, one
              // press gives an empty value with absent true, and a second gives an empty value
              // with absent false: the 17 does not return.
              edits.set(studentId, { value: absent ? value : '', absent: !absent });
            }}
            style={styles.absent}
          >
            <Pill label={t('marks.absent')} tone={absent ? 'critical' : 'neutral'} />
          </Pressable>
          <FigureBox
            ref={field => {
              // The callback is new on each render, so React runs the cleanup and then the
              // callback again. That is how a box drops out of the map once its pupil is absent,
              // and returns when typing is allowed again.
              if (field && takesTyping) fields.set(studentId, field);
              return () => void fields.delete(studentId);
            }}
            label={name}
            value={absent ? '' : value}
            isWrong={!!edited && !!slipIn(edited, maxScore)}
            onChangeText={text => edits.set(studentId, { value: text, absent: false })}
            editable={takesTyping}
            returnKeyType={isLast ? 'done' : 'next'}
            blurOnSubmit={isLast}
            onSubmitEditing={onNext}
          />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 60,
    paddingLeft: space.lg,
    paddingRight: space.md,
    paddingVertical: space.xs,
    gap: space.xs,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  absent: { minHeight: 48, paddingHorizontal: space.sm, justifyContent: 'center' },
});
