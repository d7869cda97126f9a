/*
 * Draws the answers to a question in two forms: `Options` to choose from while the paper is being
 * sat, and `MarkedOptions` to look at afterwards. Neither keeps a choice of its own: the chosen id
 * comes in as a prop, and a tap only reports to `onChoose`, so nothing changes on screen until the
 * parent passes a new `chosen`. Both lay out a line through `OptionText` and the same styles.
 */
import { StyleSheet, View } from 'react-native';
import type { MarkedQuestion, PracticeQuestion } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Press } from '@/ui/Press';
import { firstTapOnly } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';

type Option = PracticeQuestion['options'][number];

type OptionsProps = {
  question: PracticeQuestion;
  /**
   * The id of an option, not its text or place; without it no option is checked.
   */
  chosen?: string;
  /** Nothing, when the chosen one is tapped again. */
  onChoose: (option: string | null) => void;
};

export function Options({ question, chosen, onChoose }: OptionsProps) {
  const palette = usePalette();
  return (
    <View accessibilityRole="radiogroup" style={styles.options}>
      {question.options.map(option => {
        // This decides what a tap means: an unchosen option reports its id, the chosen one reports
        // null and so clears the answer. After a choice is drawn, the next tap on the same option
        // would clear it, and only that handler goes through `firstTapOnly`.
        const isChosen = option.id === chosen;
        return (
          <Press
            key={option.id}
            accessibilityRole="radio"
            accessibilityState={{ checked: isChosen }}
            onPress={isChosen ? firstTapOnly(() => onChoose(null)) : () => onChoose(option.id)}
            style={[
              styles.option,
              {
                backgroundColor: isChosen ? palette.accentSoft : palette.surface,
                borderColor: isChosen ? palette.accent : palette.surface,
              },
            ]}
          >
            <OptionText option={option} />
          </Press>
        );
      })}
    </View>
  );
}

/** The options once the paper is marked: the right one, and the wrong one that was chosen. */
export function MarkedOptions({ question: { options, answer, yours } }: { question: MarkedQuestion }) {
  const t = useWebT('practice');
  const palette = usePalette();
  return (
    <View style={styles.options}>
      {options.map(option => {
        const isRight = option.id === answer;
        // The right option is never also wrong. With answer B and choice C, B is marked as correct
        // and C as the person's own; with choice B only B is marked; with no choice, again only B.
        const isWrong = !isRight && option.id === yours;
        const ground = isRight ? palette.positiveSoft : isWrong ? palette.criticalSoft : palette.surface;
        return (
          <View
            key={option.id}
            style={[styles.option, { backgroundColor: ground, borderColor: 'transparent' }]}
          >
            <OptionText option={option}>
              {(isRight || isWrong) && (
                <Text variant="footnote" tone={isRight ? 'positive' : 'critical'}>
                  {t(isRight ? 'practiceCorrectAnswer' : 'practiceYourAnswer')}
                </Text>
              )}
            </OptionText>
          </View>
        );
      })}
    </View>
  );
}

/**
 * Returns a fragment, so the letter and the text become direct children of the row that wraps them
 * and take its direction and gap. `children` go below the text.
 */
const OptionText = ({ option, children }: { option: Option; children?: React.ReactNode }) => (
  <>
    <Text variant="headline">{`${option.id}.`}</Text>
    <View style={styles.text}>
      <Text>{option.text}</Text>
      {children}
    </View>
  </>
);

/**
 * The border is 2 wide in every state and merely changes colour, so choosing an option doesn't
 * shift its content.
 */
const styles = StyleSheet.create({
  options: { gap: space.sm },
  option: {
    flexDirection: 'row',
    gap: space.md,
    minHeight: 52,
    alignItems: 'center',
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderWidth: 2,
    borderRadius: radius.md,
  },
  text: { flex: 1, gap: 2 },
});
