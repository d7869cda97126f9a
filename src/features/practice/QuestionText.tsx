/*
 * Renders what a pupil reads before choosing: the passage that several questions may share, and
 * the question's own stem with its pictures. The two components don't depend on each other, so a
 * caller can put something between them. `media` is a count: 2 gives pictures with the indexes 0
 * and 1, and 0 gives none.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { PracticeQuestion } from '@/client/endpoints/practice';
import { useWebT } from '@/i18n/web';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { QuestionPicture } from './QuestionPicture';

type PassageProps = {
  text: string | null;
  /** It stood over the question before, too: there it is folded up, and a tap away. */
  isKnown?: boolean;
};

/** A text that neighbouring questions are about. */
export function Passage({ text, isKnown = false }: PassageProps) {
  const t = useWebT('practice');
  // isKnown counts only at mounting; when the prop changes later, the passage stays as open or
  // folded as it was.
  const [isOpen, setOpen] = useState(!isKnown);
  // Stands after the hooks, which must run in the same order at every render.
  if (!text) return null;
  if (!isOpen) {
    return <Button variant="tinted" icon="doc" label={t('practicePassage')} onPress={() => setOpen(true)} />;
  }
  return (
    <Card>
      <Text variant="eyebrow" tone="secondary">
        {t('practicePassage')}
      </Text>
      <Text selectable>{text}</Text>
    </Card>
  );
}

type QuestionTextProps = { attemptId: string; question: PracticeQuestion; studentId: string | null };

/** What is asked, with its pictures. */
export const QuestionText = ({ attemptId, question, studentId }: QuestionTextProps) => (
  <View style={{ gap: space.md }}>
    {!!question.stem && <Text variant="title3">{question.stem}</Text>}
    {Array.from({ length: question.media }, (_, index) => (
      <QuestionPicture
        key={`${question.id} ${index}`}
        attemptId={attemptId}
        questionId={question.id}
        index={index}
        studentId={studentId}
      />
    ))}
  </View>
);
