/*
 * Shows a child's library page, and tells the screen whether the student is the one looking, as
 * `ForChild` reports it.
 */
import { ForChild } from '@/features/portal/ForChild';
import { ChildLibraryScreen } from '@/features/library/ChildLibraryScreen';

export default function Page() {
  return (
    <ForChild>
      {(studentId, { isStudent }) => (
        <ChildLibraryScreen key={studentId} studentId={studentId} isStudent={isStudent} />
      )}
    </ForChild>
  );
}
