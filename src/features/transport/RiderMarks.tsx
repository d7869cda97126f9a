/*
 * Shows one child with the mark that stands, and buttons to set another. The component keeps no
 * state of its own: mark is what stands, tap is the latest attempt to change it, and a press only
 * calls onMark. What is lit, dimmed or reported as unconfirmed follows from those two.
 */
import { StyleSheet, View } from 'react-native';
import { Person } from '@/ui/Person';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { TONES } from '@/ui/tone';
import { HUES, radius, space, usePalette } from '@/ui/tokens';
import type { Rider } from './route';
import { MARKS, type Mark } from './run';
import type { Tap } from './taps';

type RiderMarksProps = {
  rider: Rider;
  mark?: Mark;
  tap?: Tap;
  /** Absent where nobody may mark any more. */
  onMark?: (mark: Mark) => void;
};

/** One child of a run's register, with marks that a thumb finds in a moving bus. */
export function RiderMarks({ rider: { student }, mark, tap, onMark }: RiderMarksProps) {
  const palette = usePalette();
  // The pill follows mark alone, so while a tap is under way it still shows the earlier mark, or
  // none.
  const present = MARKS.find(({ value }) => value === mark);
  // A tap without endedAt is still under way. The buttons are dimmed and disabled until it ends,
  // so a second press cannot start another one for this child meanwhile.
  const isBusy = !!tap && !tap.endedAt;
  // Set only when a tap has ended without being recorded. The message appears just where onMark is
  // given, since it asks for another tap.
  const missed = tap?.endedAt && !tap.isRecorded && MARKS.find(({ value }) => value === tap.event);
  return (
    <View style={[styles.rider, { borderBottomColor: palette.separator }]}>
      <View style={styles.person}>
        <Person
          name={student.fullName}
          detail={student.studentNumber}
          pill={present && <Pill label={present.label} tone={present.tone} />}
        />
      </View>
      {onMark && (
        <View style={[styles.marks, isBusy && styles.busy]}>
          {MARKS.map(({ value, label, tone }) => {
            // While busy, the button just pressed is lit before the mark is confirmed. If the tap
            // ends and mark has not changed, the highlight goes back to the earlier button.
            const isPresent = value === (isBusy ? tap.event : mark);
            return (
              <Press
                key={value}
                disabled={isBusy}
                onPress={() => onMark(value)}
                accessibilityLabel={`${label}, ${student.fullName}`}
                accessibilityState={{ selected: isPresent, busy: isBusy }}
                style={[
                  styles.mark,
                  { backgroundColor: isPresent ? HUES[TONES[tone].hue][0] : palette.accentSoft },
                ]}
              >
                <Text variant="headline" style={{ color: isPresent ? '#FFFFFF' : palette.accent }}>
                  {label}
                </Text>
              </Press>
            );
          })}
        </View>
      )}
      {onMark && missed && (
        <Text variant="footnote" tone="critical" accessibilityRole="alert">
          {`The school has not confirmed “${missed.label}”. Tap it again.`}
        </Text>
      )}
    </View>
  );
}

/**
 * The buttons share the width of the row equally, and each is at least 50 high.
 */
const styles = StyleSheet.create({
  rider: { gap: space.sm, padding: space.md, borderBottomWidth: StyleSheet.hairlineWidth },
  person: { flexDirection: 'row' },
  marks: { flexDirection: 'row', gap: space.sm },
  busy: { opacity: 0.5 },
  mark: {
    flex: 1,
    minHeight: 50,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    borderCurve: 'continuous',
  },
});
