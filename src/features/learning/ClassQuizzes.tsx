/*
 * Lists the quizzes that a course brings with it, telling the class's own from the grade's by
 * colour and wording. It changes nothing itself: a press on a row opens the quiz, and the Change
 * button hands the quiz back to the caller. An empty list gets an explanation instead.
 */
import { router } from 'expo-router';
import { path } from '@/client/adapter';
import type { CourseDetail, ListedQuiz } from '@/client/endpoints/learning';
import { formatDateTime } from '@/ui/dates';
import { Row } from '@/ui/Row';
import { RowButton } from '@/ui/RowButton';
import { Section } from '@/ui/Section';
import { StateView } from '@/ui/StateView';
import { dotted } from '@/ui/words';
import { ContentStatusPill } from './contentStatus';

type ClassQuizzesProps = {
  course: CourseDetail;
  /**
   * Asked for each quiz, since the answer can differ within one list: CourseSpaceScreen looks at
   * the quiz's scope as well as the person's rights.
   */
  mayChange: (quiz: ListedQuiz) => boolean;
  onChange: (quiz: ListedQuiz) => void;
};

/** The class's own quizzes, and those that its whole year group sits. */
export function ClassQuizzes({ course: { quizzes, section }, mayChange, onChange }: ClassQuizzesProps) {
  if (!quizzes.length) {
    return (
      <StateView
        icon="check"
        title="No quizzes"
        detail="A quiz marks itself, except for short answers, which come to you."
      />
    );
  }
  return (
    <Section
      title="Quizzes"
      footer="Your class's own quizzes, and the grade's from the syllabus. A quiz marks itself the moment it is handed in — except a short answer it cannot settle, which comes to you."
    >
      {quizzes.map(quiz => {
        // Any scope other than CLASS is worded as the whole grade's. A missing opening time is
        // spelled out, while a missing closing time adds no words.
        const { id, title, scope, opensAt, closesAt, status } = quiz;
        return (
          <Row
            key={id}
            icon="flask"
            hue={scope === 'CLASS' ? 'teal' : 'violet'}
            title={title}
            sentences
            detail={dotted(
              scope === 'CLASS' ? 'This class' : `All of ${gradeNameOf(section)}`,
              opensAt ? `opens ${formatDateTime(opensAt)}` : 'no opening time',
              closesAt && `closes ${formatDateTime(closesAt)}`,
            )}
            note={<ContentStatusPill status={status} />}
            below={mayChange(quiz) && <RowButton label="Change" onPress={() => onChange(quiz)} />}
            onPress={() => router.push(path('/learning/quizzes', id))}
          />
        );
      })}
    </Section>
  );
}

/**
 * A section may have no grade level, and the sentence then reads "All of the grade".
 */
export const gradeNameOf = ({ gradeLevel }: CourseDetail['section']) => gradeLevel?.name ?? 'the grade';
