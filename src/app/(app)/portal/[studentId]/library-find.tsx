/*
 * Finds books for a child; only where `ForChild` reports a student is `mayAsk` true.
 */
import { ForChild } from '@/features/portal/ForChild';
import { BookFinder } from '@/features/library/BookFinder';

export default function Page() {
  return (
    <ForChild>
      {(studentId, { isStudent }) => <BookFinder key={studentId} studentId={studentId} mayAsk={isStudent} />}
    </ForChild>
  );
}
