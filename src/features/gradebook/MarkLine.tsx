import { useState, useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, TextInput, View } from 'react-native';
import { tap } from '@/device/haptics';
import { selecting } from '@/device/selecting';
import { savedLine, type Edits } from '@/features/gradebook/edits';
import type { MarkRow, Score } from '@/features/gradebook/markGrid';
import { useI18n } from '@/i18n/app';
import { Person } from '@/ui/Person';
import { Pill } from '@/ui/Pill';
import { radius, space, usePalette } from '@/ui/tokens';

type MarkLineProps = {
  row: MarkRow;
  score?: Score;
  edits: Edits;
  isEditable: boolean;
  isLast: boolean;
  /** Where the line leaves its field for others to focus, while it takes typing. */
  fields: Map<string, TextInput>;
  onNext: () => void;
};

/** One pupil's mark. */
export function MarkLine({ row, score, edits, isEditable, isLast, fields, onNext }: MarkLineProps) {
  const { t } = useI18n();
  const palette = usePalette();
  const { studentId, name, studentNumber } = row;
  const edited = useSyncExternalStore(edits.subscribe, () => edits.lines().get(studentId));
  const [isFocused, setFocused] = useState(false);
  const { value, absent } = edited ?? savedLine(score);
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
              edits.set(studentId, { value: absent ? value : '', absent: !absent });
            }}
            style={styles.absent}
          >
            <Pill label={t('marks.absent')} tone={absent ? 'critical' : 'neutral'} />
          </Pressable>
          <TextInput
            ref={field => {
              if (field && takesTyping) fields.set(studentId, field);
              return () => void fields.delete(studentId);
            }}
            aria-label={name}
            value={absent ? '' : value}
            onChangeText={text => edits.set(studentId, { value: text, absent: false })}
            editable={takesTyping}
            keyboardType="decimal-pad"
            maxLength={6}
            placeholder="—"
            placeholderTextColor={palette.tertiaryLabel}
            selectionColor={palette.accent}
            {...selecting(() => setFocused(true))}
            onBlur={() => setFocused(false)}
            returnKeyType={isLast ? 'done' : 'next'}
            blurOnSubmit={isLast}
            onSubmitEditing={onNext}
            style={[
              styles.score,
              {
                color: palette.label,
                backgroundColor: palette.canvas,
                borderColor: isFocused ? palette.accent : palette.separator,
              },
              !takesTyping && styles.dimmed,
            ]}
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
  score: {
    width: 64,
    height: 44,
    paddingVertical: 0,
    paddingHorizontal: space.xs,
    borderWidth: 1,
    borderRadius: radius.sm,
    fontSize: 17,
    fontVariant: ['tabular-nums'],
    textAlign: 'center',
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
  dimmed: { opacity: 0.4 },
});
