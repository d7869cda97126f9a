import { documents } from '@/client/endpoints/documents';
import { useSave } from '@/ui/useSave';

/** The documents that the school has issued about a pupil. */
export const issuedQuery = (studentId: string) => ({
  queryKey: ['documents', 'student', studentId],
  queryFn: () => documents.list({ studentId }),
});

/** Issues one about a pupil. Each has its own number, so a lost answer must not lead to a second one. */
export function useIssue(studentId: string) {
  const issue = useSave({
    list: issuedQuery(studentId),
    body: ({ kind, title }: { kind: string; title: string }) => ({ kind, title }),
    add: ({ kind }) => documents.issue({ kind, studentId }),
    isIt: (issued, { title }) => issued.title === title && !issued.revokedAt,
    about: ({ kind }) => kind,
  });
  return issue.send;
}
