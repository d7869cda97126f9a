/*
 * Lists courses as cards, narrowed by school year, and lets those with the right share a course
 * with its class, hide it again or open a new one. The chosen year is part of the query, so
 * picking another chip loads another list. Each card leads to its course and carries a button for
 * sharing that is handed to it from the screen. All cards share one change, which is told apart by
 * course id.
 */
import { useQuery } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { path } from '@/client/adapter';
import { learning, type ListedCourse } from '@/client/endpoints/learning';
import { useCan } from '@/shell/access';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { Fab } from '@/ui/Fab';
import { optionsOf } from '@/ui/lists';
import { LongList } from '@/ui/LongList';
import { plural } from '@/ui/numbers';
import { Reading } from '@/ui/Reading';
import { Row } from '@/ui/Row';
import { useYears } from '@/ui/schoolYear';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { dotted } from '@/ui/words';
import { NewCourseSheet } from './NewCourseSheet';
import { SharedPill } from './SharedPill';

/** Every subject of every class that the signed-in person has to do with. */
export function CourseSpacesScreen() {
  const can = useCan();
  // Opening a course and sharing one are separate rights, so a person may see either button
  // without the other.
  const mayOpen = can('lms:create');
  const mayShare = can('lms:update');
  const [yearId, setYearId] = useState('');
  const years = useYears();
  // yearId stands in the key as well as in the request. Without it in the key, a newly chosen year
  // would show the list cached for the one before.
  const courses = useQuery({
    queryKey: ['learning', 'courses', yearId],
    queryFn: () => learning.courses({ academicYearId: yearId }),
  });
  // Opened from two places, the empty list's action and the floating button, and both are there
  // only with the right to create.
  const newCourse = useSheet();
  // Turns round the state that the card was showing: a course with isPublished true is sent false,
  // and the other way about.
  const share = useChange(
    ({ id, isPublished }: ListedCourse) => learning.updateCourse(id, { isPublished: !isPublished }),
    {
      touches: [['learning']],
      // isPublished is the value from before the press, so true means that the course has just
      // been hidden.
      done: (_, { isPublished }) => (isPublished ? 'Hidden from the class' : 'Shared with the class'),
      failed: 'Nothing changed',
      // The same id is given to isBusyWith, so only the pressed card's button shows as busy while
      // the others stay as they are.
      about: ({ id }) => id,
    },
  );

  return (
    <>
      <Screen title="Courses" shows={[courses]} gap="xl">
        <Text variant="subhead" tone="secondary">
          Where a class finds its materials, its homework and its quizzes.
        </Text>
        <ChipPick
          options={[{ value: '', label: 'Every year' }, ...optionsOf(years.data?.items)]}
          value={yearId}
          onChange={setYearId}
        />
        <Reading
          of={courses}
          empty={{
            icon: 'books',
            title: 'No course spaces yet',
            detail:
              'A space is one subject taught to one class. Open one and you can put materials, homework and quizzes in front of them.',
            action: mayOpen ? { label: 'Open the first one', onPress: newCourse.open } : undefined,
          }}
        >
          {({ items }) => (
            <LongList items={items}>
              {course => (
                <View style={{ paddingBottom: space.md }}>
                  <CourseCard
                    course={course}
                    action={
                      mayShare && (
                        <Button
                          compact
                          variant="plain"
                          style={styles.step}
                          label={course.isPublished ? 'Hide from the class' : 'Share with the class'}
                          busy={share.isBusyWith(course.id)}
                          onPress={() => share.run(course)}
                        />
                      )
                    }
                  />
                </View>
              )}
            </LongList>
          )}
        </Reading>
      </Screen>
      {mayOpen && <Fab label="Open a course" onPress={newCourse.open} />}
      {newCourse.show((_, close) => (
        <NewCourseSheet onClose={close} />
      ))}
    </>
  );
}

/**
 * Draws one course without knowing about rights or changes. The screen passes the button in as
 * action, or false where the person may not share, and React renders nothing for false.
 */
function CourseCard({ course, action }: { course: ListedCourse; action: ReactNode }) {
  const { id, subject, section, academicYear, isPublished, counts } = course;
  // The plural of quiz is given in full, because it is not made by adding an s.
  const holds = dotted(
    plural(counts.resources, 'material'),
    plural(counts.assignments, 'assignment'),
    plural(counts.quizzes, 'quiz', 'quizzes'),
  );
  // The action stands beside the Row and not inside it, so sharing a course is a press of its own
  // and does not open the course.
  return (
    <Card padded={false}>
      <Row
        title={`${subject.name} · ${section.name}`}
        detail={`${academicYear.label}\n${holds}`}
        onPress={() => router.push(path('/learning', id))}
      />
      <View style={styles.standing}>
        <SharedPill isShared={isPublished} />
        {action}
      </View>
    </Card>
  );
}

/**
 * minHeight keeps the lower part of a card at 50 or more even when there is no button in it, and
 * flexWrap lets the button drop below the pill where the two do not fit side by side.
 */
const styles = StyleSheet.create({
  standing: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    flexWrap: 'wrap',
    paddingVertical: space.xs,
    minHeight: 50,
    paddingHorizontal: space.lg,
  },
  // Beside the pill there is just room for its words on a small phone.
  step: { paddingHorizontal: 0 },
});
