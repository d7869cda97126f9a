/*
 * Draws one line of a class register: a tappable name with its current mark, an optional button
 * for more, and a fold-out strip with a chip for each of the register marks. The row keeps no
 * state of its own. The mark and whether the strip is open come in as props, and presses go out
 * through callbacks that get the pupil handed back. One callback can therefore serve the whole
 * list, and its identity must stay the same between draws for memo to skip the rows that didn't
 * change.
 */
import { memo } from 'react';
import { Pressable, StyleSheet, TouchableWithoutFeedback, View } from 'react-native';
import type { AttendanceStatus } from '@/domain/attendance';
import { tap } from '@/device/haptics';
import { REGISTER_MARKS, statusOf } from '@/features/attendance/marks';
import type { RosterEntry } from '@/features/attendance/register';
import { useI18n } from '@/i18n/app';
import { Chip } from '@/ui/Chip';
import { clock } from '@/ui/dates';
import { Icon } from '@/ui/Icon';
import { Person } from '@/ui/Person';
import { Pill } from '@/ui/Pill';
import { tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { humanise } from '@/ui/words';

export type PupilRowProps = {
  pupil: RosterEntry;
  /** The position in the register, from 1. */
  place: number;
  /**
   * Undefined means not marked. The row shows this and never reads pupil.status, so the caller
   * decides whether a recorded mark or one still being set is seen.
   */
  mark?: AttendanceStatus;
  /**
   * Stops both buttons, and also keeps the strip of marks hidden even while isOpen is true.
   */
  disabled: boolean;
  onPress: (pupil: RosterEntry) => void;
  /** Shows and hides the other marks; absent where marks can't be set any more. */
  onMore?: (pupil: RosterEntry) => void;
  /**
   * Gets the mark that was picked outright, unlike onPress, which names only the pupil. Without
   * it, pressing a chip does nothing.
   */
  onChoose?: (pupil: RosterEntry, mark: AttendanceStatus) => void;
  isOpen?: boolean;
};

/**
 * One pupil of the register. Remembered by hand: sixty of them stand on the page, and a tap must not wait for
 * the fifty-nine it does not concern.
 */
export const PupilRow = memo(function PupilRow({
  pupil,
  place,
  mark,
  disabled,
  onPress,
  onMore,
  onChoose,
  isOpen = false,
}: PupilRowProps) {
  const { t } = useI18n();
  const palette = usePalette();
  const { name, studentNumber, photoUrl, arrivedAt } = pupil;
  // Undefined both for a pupil without a mark and for a status outside REGISTER_MARKS; the next
  // line tells the two apart.
  const look = statusOf(mark);
  // LATE reads as the translated register.late, a status outside the list such as ON_LEAVE goes
  // through humanise, and no mark at all gives register.notMarked.
  const label = look ? t(look.label) : mark ? humanise(mark) : t('register.notMarked');
  // Stays empty without an arrival time, and the detail line then falls back to the student number
  // alone.
  const arrived = arrivedAt && t('register.arrived', { time: clock(arrivedAt) });
  return (
    <View style={[styles.line, { borderBottomColor: palette.separator }]}>
      <View style={styles.row}>
        {/* The mark itself answers the tap. A row that lights up as well would be drawn four times for one. */}
        <TouchableWithoutFeedback disabled={disabled} onPress={tapped(() => onPress(pupil))}>
          <View
            role="button"
            aria-label={`${name}, ${label}`}
            style={[styles.pupil, !onMore && styles.alone]}
          >
            <Text variant="footnote" tone="tertiary" style={styles.place}>
              {place}
            </Text>
            <Person
              name={name}
              photoUrl={photoUrl}
              detail={arrived ? `${studentNumber} · ${arrived}` : studentNumber}
              pill={<Pill label={label} tone={look?.tone} />}
            />
          </View>
        </TouchableWithoutFeedback>
        {onMore && (
          <Pressable
            role="button"
            aria-label={t('register.more')}
            aria-expanded={isOpen}
            disabled={disabled}
            onPress={() => {
              tap();
              onMore(pupil);
            }}
            style={({ pressed }) => [styles.more, pressed && { backgroundColor: palette.fill }]}
          >
            <Icon name="more" size={20} color={isOpen ? palette.accent : palette.tertiaryLabel} />
          </Pressable>
        )}
      </View>
      {isOpen && !disabled && (
        <View style={[styles.options, { backgroundColor: palette.canvas }]}>
          {REGISTER_MARKS.map(option => (
            <Chip
              key={option.value}
              label={t(option.label)}
              selected={option.value === mark}
              onPress={() => onChoose?.(pupil, option.value)}
            />
          ))}
        </View>
      )}
    </View>
  );
});

/**
 * The fixed width and tabular figures of place let names start at the same point beside 9 and 10.
 * The padding in alone applies only when the 46-wide button is absent.
 */
const styles = StyleSheet.create({
  line: { borderBottomWidth: StyleSheet.hairlineWidth },
  row: { flexDirection: 'row', minHeight: 60 },
  pupil: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingLeft: space.xs,
    paddingVertical: space.xs,
  },
  alone: { paddingRight: space.md },
  place: { width: 24, textAlign: 'right', fontVariant: ['tabular-nums'] },
  more: { width: 46, alignItems: 'center', justifyContent: 'center' },
  options: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.sm,
    padding: space.md,
    margin: space.sm,
    marginTop: 0,
    borderRadius: radius.md,
    borderCurve: 'continuous',
  },
});
