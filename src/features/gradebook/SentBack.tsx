/*
 * Reads the class's results for the term, keeps the returned ones of this subject, and draws one
 * row per distinct reason with the pupils it concerns.
 */
import { useQuery } from '@tanstack/react-query';
import type { PupilReadiness } from '@/features/gradebook/handIn';
import type { BookKey } from '@/features/gradebook/markGrid';
import { isReturned } from '@/features/results/classResults';
import { resultsQuery } from '@/features/results/resultsQuery';
import { Row } from '@/ui/Row';
import { listed } from '@/ui/words';

/** Which results of a subject were sent back to its teacher: a row for each reason. */
export function SentBack({ book, pupils }: { book: BookKey; pupils: PupilReadiness[] }) {
  const { data } = useQuery({
    ...resultsQuery(book.sectionId, book.termId),
    // What was sent back is a draft again.
    enabled: pupils.some(({ status }) => status === 'DRAFT'),
  });
  // Keyed by enrollment, the id that pupils and results share. Before the results have loaded the
  // map is empty, so no rows are drawn.
  const reasonOf = new Map(
    data?.items.flatMap(({ enrollmentId, subjects = [] }) =>
      subjects
        .filter(result => result.subjectId === book.subjectId && isReturned(result))
        .map(({ returnNote }) => [enrollmentId, returnNote]),
    ),
  );
  // Three pupils of 30 with the same reason are listed by name; if all 30 have it, one phrase
  // replaces the names.
  const whoseReason = (reason: string | null) => {
    const concerned = pupils.filter(({ enrollmentId }) => reasonOf.get(enrollmentId) === reason);
    return concerned.length === pupils.length ? 'The whole class' : listed(concerned.map(({ name }) => name));
  };
  // The set merges equal reasons, which also keeps the row keys unique.
  return [...new Set(reasonOf.values())].map(reason => (
    <Row key={reason} sentences title={`Sent back: ${reason}`} detail={whoseReason(reason)} />
  ));
}
