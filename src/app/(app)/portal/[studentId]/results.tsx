/*
 * Shows a child's results, worded for student or family by what `ForChild` reports. `childName` is
 * undefined where the context holds no child.
 */
import { ForChild } from '@/features/portal/ForChild';
import { ResultsScreen } from '@/features/portal/results/ResultsScreen';

export default function Page() {
  return (
    <ForChild>
      {(studentId, { isStudent, child }) => (
        <ResultsScreen
          key={studentId}
          studentId={studentId}
          isStudent={isStudent}
          childName={child?.firstName}
        />
      )}
    </ForChild>
  );
}
