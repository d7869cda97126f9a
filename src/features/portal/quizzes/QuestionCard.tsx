/*
 * Draws one quiz question with its points, an optional picture and the input that suits its kind:
 * a text field for a short answer, a list of options for the others. It keeps no answer of its
 * own. The answer comes in from the parent, and a change goes back as a whole new answer through
 * onChange, so the parent must store it for the screen to follow. The picture is fetched apart
 * from the question.
 */
import { useQuery } from '@tanstack/react-query';
import { Image } from 'expo-image';
import { Pressable, StyleSheet, View } from 'react-native';
import { approvals } from '@/client/endpoints/app';
import { useI18n } from '@/i18n/app';
import { Card } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Icon } from '@/ui/Icon';
import { imageAt } from '@/ui/imageAt';
import { firstTapOnly, tapped } from '@/ui/tapped';
import { Text } from '@/ui/Text';
import { radius, space, usePalette } from '@/ui/tokens';
import { choose, type Answer, type QuizQuestion } from './quiz';

interface QuestionCardProps {
  question: QuizQuestion;
  number: number;
  total: number;
  /**
   * Holds both the chosen options and the text, whatever the kind; each input spreads the old
   * answer and replaces only its own half.
   */
  answer: Answer;
  onChange: (answer: Answer) => void;
}

/** One question with its answer. */
export function QuestionCard({ question, number, total, answer, onChange }: QuestionCardProps) {
  const { t } = useI18n();
  // Points may come as a string or a number, so they pass through Number before they are put into
  // the text. The prompt also serves as the spoken label of the picture and of the input.
  const { kind, prompt, points, imageFileId } = question;
  return (
    <View style={{ gap: space.sm }}>
      <View style={styles.head}>
        <Text variant="footnote" tone="secondary">
          {t('quiz.question', { n: number, total })}
        </Text>
        <Text variant="footnote" tone="secondary">
          {t('quiz.points', { points: Number(points) })}
        </Text>
      </View>
      <Text variant="headline">{prompt}</Text>
      {imageFileId && <QuestionImage fileId={imageFileId} alt={prompt} />}
      {kind === 'SHORT_ANSWER' ? (
        <Field
          multiline
          aria-label={`${prompt} ${t('quiz.answer')}`}
          placeholder={t('quiz.answer')}
          maxLength={2000}
          value={answer.text}
          onChangeText={text => onChange({ ...answer, text })}
        />
      ) : (
        <Options question={question} answer={answer} onChange={onChange} />
      )}
    </View>
  );
}

function Options({
  question,
  answer,
  onChange,
}: Pick<QuestionCardProps, 'question' | 'answer' | 'onChange'>) {
  const { t } = useI18n();
  const palette = usePalette();
  const { kind, options, prompt } = question;
  // Decides the look and the spoken role together: square boxes that can each be ticked, or round
  // marks of which one is chosen.
  const takesSeveral = kind === 'MULTIPLE_ANSWER';
  // The options are copied before they are sorted, since sort works in place and would otherwise
  // reorder the list inside the question that was handed in as a prop.
  return (
    <>
      {takesSeveral && (
        <Text variant="footnote" tone="secondary">
          {t('quiz.chooseAll')}
        </Text>
      )}
      <View accessibilityRole={takesSeveral ? undefined : 'radiogroup'} aria-label={prompt}>
        <Card padded={false}>
          {[...options]
            .sort((a, b) => a.sequence - b.sequence)
            .map(({ id, label }) => {
              const isChosen = answer.selected.includes(id);
              // What a tap means is left to choose: with a and b selected, a tap on a leaves b
              // where several may be chosen, while for the other kinds the tapped option becomes
              // the whole selection, so it can't be cleared again.
              const pick = () => onChange({ ...answer, selected: choose(kind, answer.selected, id) });
              return (
                <Pressable
                  key={id}
                  accessibilityRole={takesSeveral ? 'checkbox' : 'radio'}
                  aria-checked={isChosen}
                  unstable_pressDelay={40}
                  // Two quick taps don't take an answer back.
                  onPress={tapped(isChosen ? firstTapOnly(pick) : pick)}
                  style={({ pressed }) => [
                    styles.option,
                    { borderBottomColor: palette.separator },
                    pressed && { backgroundColor: palette.fill },
                  ]}
                >
                  <View
                    style={[
                      styles.mark,
                      { borderRadius: takesSeveral ? 6 : 12 },
                      isChosen
                        ? { borderColor: palette.accent, backgroundColor: palette.accent }
                        : { borderColor: palette.tertiaryLabel },
                    ]}
                  >
                    {isChosen && <Icon name="tick" size={15} color={palette.onAccent} strokeWidth={3} />}
                  </View>
                  <Text style={{ flex: 1 }}>{label}</Text>
                </Pressable>
              );
            })}
        </Card>
      </View>
    </>
  );
}

/**
 * For this long a picture that has been loaded counts as fresh, so a card that mounts again takes
 * it from the cache while it is still held there.
 */
const TEN_MINUTES = 600_000;

/** The question can be answered without its picture, so nothing is said when that doesn't come. */
function QuestionImage({ fileId, alt }: { fileId: string; alt: string }) {
  // The key is the file and not the question, so questions with the same picture share one answer.
  const { data } = useQuery({
    queryKey: ['file', fileId],
    queryFn: () => approvals.file(fileId),
    staleTime: TEN_MINUTES,
  });
  // Nothing is drawn while the address is loading, after a failure, or when the answer has none.
  return data?.url ? (
    <Image source={imageAt(data.url)} accessibilityLabel={alt} contentFit="contain" style={styles.picture} />
  ) : null;
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', justifyContent: 'space-between' },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 52,
    paddingHorizontal: space.lg,
    paddingVertical: space.md,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  mark: { width: 24, height: 24, borderWidth: 2, alignItems: 'center', justifyContent: 'center' },
  // Drawings may have no ground of their own.
  picture: { width: '100%', height: 200, borderRadius: radius.md, backgroundColor: '#FFFFFF' },
});
