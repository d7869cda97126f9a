import { documents } from '@/client/endpoints/documents';
import { useAddOnce } from '@/ui/useAddOnce';

/** The documents that the school has issued about a pupil. */
export const issuedQuery = (studentId: string) => ({
  queryKey: ['documents', 'student', studentId],
  queryFn: () => documents.list({ studentId }),
});

/** Issues one about a pupil. Each has its own number, so a lost answer must not lead to a second one. */
export function useIssue(studentId: string) {
  const issueOnce = useAddOnce(issuedQuery(studentId));
  return ({ kind, title }: { kind: string; title: string }) =>
    issueOnce(
      () => documents.issue({ kind, studentId }),
      issued => issued.title === title,
    );
}
