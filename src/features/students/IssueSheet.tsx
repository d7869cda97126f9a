/*
 * Lets the user pick a document type and issues it for one pupil. The types come from a query, the
 * chosen kind is kept as state, and the full type is looked up from it on each render. Once
 * issued, the sheet closes and the new document's id goes to the parent.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { documents } from '@/client/endpoints/documents';
import { Button } from '@/ui/Button';
import { FormProblem } from '@/ui/FormProblem';
import { SelectField } from '@/ui/SelectField';
import { Sheet } from '@/ui/Sheet';
import { Text } from '@/ui/Text';
import { useChange } from '@/ui/useChange';
import { useIssue } from './useIssue';

interface DocumentType {
  kind: string;
  title: string;
  signatures: readonly { caption: string }[];
}

type IssueSheetProps = { studentId: string; onClose: () => void; onIssued: (documentId: string) => void };

/** Issues one official document about a pupil. Report cards come from the gradebook. */
export function IssueSheet({ studentId, onClose, onIssued }: IssueSheetProps) {
  // Empty means nothing chosen yet.
  const [kind, setKind] = useState('');
  const types = useQuery({
    queryKey: ['documents', 'types'],
    queryFn: () => documents.types<{ items: DocumentType[] }>(),
  });
  // An empty list until the types have loaded, so the field can be drawn at once.
  const offered = (types.data?.items ?? []).filter(type => type.kind !== 'REPORT_CARD');
  // Derived, not stored: if a reload no longer offers the kind, this becomes undefined, the
  // signature line goes and the button is disabled.
  const chosen = offered.find(type => type.kind === kind);
  // The whole type is passed to run, not just its kind.
  const issue = useChange(useIssue(studentId), {
    touches: [['documents']],
    done: ({ reference }) => [`${reference} issued`, 'It opens ready to print or save as a PDF.'],
    failed: 'Not issued',
    onDone: ({ id }) => {
      // Closes before handing over the id, because the parent may open the document straight away.
      onClose();
      onIssued(id);
    },
  });
  return (
    <Sheet
      onClose={onClose}
      title="Issue a document"
      subtitle="Numbered, sealed where the type calls for it, and frozen."
      footer={
        <Button
          label="Issue it"
          disabled={!chosen}
          busy={issue.busy}
          onPress={() => chosen && issue.run(chosen)}
        />
      }
    >
      <FormProblem error={types.error} />
      <SelectField
        required
        label="Which document"
        placeholder="Choose…"
        value={kind}
        options={offered.map(({ kind: value, title }) => ({ value, label: title }))}
        onChange={setKind}
      />
      {chosen && (
        <Text variant="footnote" tone="secondary">
          {`Signed by ${chosen.signatures.map(({ caption }) => caption).join(', ')}.`}
        </Text>
      )}
    </Sheet>
  );
}
