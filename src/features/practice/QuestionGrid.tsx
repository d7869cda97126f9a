/*
 * Draws a sheet with one square for each question, filled where it is answered and thickly framed
 * where it is the current one. It keeps no state of its own: title, answers and current question
 * come in as props, and each press goes out through a callback. Moving to a question, closing the
 * sheet and opening the hand-in are therefore up to the caller.
 */
import { Flow } from '@/ui/Flow';
import type { Choices } from './answerSheet';
import type { PracticeQuestion } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Press } from '@/ui/Press';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { radius, usePalette } from '@/ui/tokens';

type QuestionGridProps = {
  title: string;
  questions: readonly PracticeQuestion[];
  answers: Choices;
  /** The id of the question on the page. */
  current: string;
  onClose: () => void;
  /**
   * Gets the position in `questions`, counted from 0, not the number printed on the square.
   */
  onGo: (index: number) => void;
  onHandIn: () => void;
};

/** All questions at a glance: which are answered, and the way to each. */
export function QuestionGrid({
  title,
  questions,
  answers,
  current,
  onClose,
  onGo,
  onHandIn,
}: QuestionGridProps) {
  const t = useWebT('practice');
  const palette = usePalette();
  return (
    <Sheet onClose={onClose} title={title} footer={<Button label={t('practiceHandIn')} onPress={onHandIn} />}>
      <Flow>
        {questions.map(({ id, number }, index) => {
          // Only the key counts, so a question without an answer must be absent from `answers`; a
          // key that holds undefined would show as answered.
          const isAnswered = id in answers;
          return (
            <Press
              key={id}
              accessibilityLabel={`${t('practiceQuestion')} ${number}`}
              accessibilityState={{ selected: id === current }}
              onPress={() => onGo(index)}
              style={{
                width: 44,
                height: 44,
                alignItems: 'center',
                justifyContent: 'center',
                borderRadius: radius.sm,
                borderWidth: id === current ? 3 : 1,
                borderColor: id === current ? palette.label : palette.separator,
                backgroundColor: isAnswered ? palette.accent : palette.canvas,
              }}
            >
              <Text variant="subhead" tone={isAnswered ? 'onAccent' : 'label'}>
                {number}
              </Text>
            </Press>
          );
        })}
      </Flow>
    </Sheet>
  );
}
