/*
 * Shows one course to one child: `ForChild` yields the child, the route the course, and another
 * course mounts the screen anew.
 */
import { useLocalSearchParams } from 'expo-router';
import { ForChild } from '@/features/portal/ForChild';
import { CourseScreen } from '@/features/portal/courses/CourseScreen';

export default function Page() {
  const { courseId } = useLocalSearchParams<{ courseId: string }>();
  return (
    <ForChild>
      {studentId => <CourseScreen key={courseId} studentId={studentId} courseId={courseId} />}
    </ForChild>
  );
}
