import { ForChild } from '@/features/family/ForChild';
import { ResultsScreen } from '@/features/portal/ResultsScreen';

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
