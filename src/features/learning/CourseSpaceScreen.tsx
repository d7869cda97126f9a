/*
 * Loads one course and shows its materials, homework, quizzes, groups or lesson plans under a row
 * of chips. The chosen tab decides both the content and which floating button is offered. The
 * sheets for homework and quizzes are rendered beside the screen, so they do not depend on the
 * tab's content. The draft of a lesson plan is held here too, above the tabs.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { path } from '@/client/adapter';
import { learning, type CourseDetail, type ListedQuiz } from '@/client/endpoints/learning';
import { LessonPlans } from './lessonPlans/LessonPlans';
import { usePlanDraft } from './lessonPlans/planDraft';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useHeldPage } from '@/ui/useHeldPage';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { ClassHomework } from './ClassHomework';
import { ClassMaterials } from './ClassMaterials';
import { ClassQuizzes } from './ClassQuizzes';
import { EditQuiz } from './EditQuiz';
import { Groups } from './Groups';
import { SetHomework } from './SetHomework';
import { SetQuiz } from './SetQuiz';
import { SharedPill } from './SharedPill';

/**
 * Each value needs a chip in the options and a case in content.
 */
type Tab = 'materials' | 'assignments' | 'quizzes' | 'groups' | 'plans';

/** One subject as one class is taught it. */
export function CourseSpaceScreen({ id }: { id: string }) {
  const can = useCan();
  const mayUpdate = can('lms:update');
  const userId = useSignedIn().snapshot.user.id;
  const [tab, setTab] = useState<Tab>('materials');
  // Held here because LessonPlans is unmounted when another tab is chosen. A draft kept inside it
  // would be lost on a glance at the materials.
  const planDraft = usePlanDraft();
  // Follows whether the draft has changes, whichever tab is showing.
  useHeldPage(planDraft.isChanged);
  // The key begins with 'learning', the same key that the changes to homework status, chapter
  // coverage and course sharing list under touches.
  const course = useQuery({ queryKey: ['learning', 'course', id], queryFn: () => learning.course(id) });
  const homework = useSheet();
  const newQuiz = useSheet<CourseDetail>();
  // Reads the course again and picks the quiz by id, so the sheet can work from the current quiz
  // and not the one in the list. It comes back undefined if the course no longer has it.
  const changedQuiz = useSheet<ListedQuiz>(async ({ id: quizId }) =>
    (await learning.course(id)).quizzes.find(quiz => quiz.id === quizId),
  );

  const detail = course.data;
  // False while the course is still loading, as detail is undefined then. This right goes with the
  // person who owns the curriculum, not with a role.
  const writesSyllabus = detail?.curriculumOwnerUserId === userId;

  // Takes the loaded course as an argument, so no case has to deal with one that is still missing.
  const content = (shown: CourseDetail) => {
    switch (tab) {
      case 'materials':
        return <ClassMaterials course={shown} mayCover={mayUpdate} />;
      case 'assignments':
        return <ClassHomework assignments={shown.assignments} />;
      case 'quizzes':
        // A quiz of the class can be changed with lms:update alone. One of wider scope also needs
        // the person to be the owner of the syllabus, since other classes sit it too.
        return (
          <ClassQuizzes
            course={shown}
            mayChange={({ scope }) => mayUpdate && (scope === 'CLASS' || writesSyllabus)}
            onChange={changedQuiz.open}
          />
        );
      case 'groups':
        return <Groups courseId={id} sectionId={shown.section.id} />;
      case 'plans':
        return <LessonPlans courseId={id} draft={planDraft} />;
    }
  };

  // The buttons for materials and quizzes check different rights: arranging materials takes the
  // syllabus owner or full lms:manage, while setting a quiz takes lms:update. Buttons wait for
  // detail, because they open something that needs the course or its tab.
  return (
    <>
      <Screen
        title={detail ? `${detail.subject.name} · ${detail.section.name}` : ''}
        shows={[course]}
        gap="xl"
      >
        <Reading of={course} loading={<StateView loading />}>
          {shown => (
            <>
              <View style={{ flexDirection: 'row', alignItems: 'center', gap: space.md }}>
                <Text variant="subhead" tone="secondary" style={{ flex: 1 }}>
                  {dotted(shown.academicYear.label, shown.description)}
                </Text>
                <SharedPill isShared={shown.isPublished} />
              </View>
              <ChipPick
                options={[
                  { value: 'materials', label: `Materials (${shown.resources.length})` },
                  { value: 'assignments', label: `Homework (${shown.assignments.length})` },
                  { value: 'quizzes', label: `Quizzes (${shown.quizzes.length})` },
                  { value: 'groups', label: 'Groups' },
                  { value: 'plans', label: 'Lesson plans' },
                ]}
                value={tab}
                onChange={setTab}
              />
              {content(shown)}
            </>
          )}
        </Reading>
      </Screen>

      {detail && tab === 'materials' && (writesSyllabus || can('lms:manage', 'FULL')) && (
        <Fab
          icon="edit"
          label="Arrange and add materials"
          onPress={() => router.push(path('/learning/curriculum', detail.curriculumId))}
        />
      )}
      {detail && tab === 'assignments' && <Fab label="Set homework" onPress={homework.open} />}
      {detail && tab === 'quizzes' && mayUpdate && (
        <Fab label="Set a quiz" onPress={() => newQuiz.open(detail)} />
      )}

      {homework.show((_, close) => (
        <SetHomework courseId={id} onClose={close} />
      ))}
      {newQuiz.show((subject, close) => (
        <SetQuiz course={subject} writesSyllabus={writesSyllabus} onClose={close} />
      ))}
      {changedQuiz.show((quiz, close) => (
        <EditQuiz quiz={quiz} onClose={close} />
      ))}
    </>
  );
}
