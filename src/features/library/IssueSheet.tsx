/*
 * Lends the copy with a given accession number to a picked pupil. The list of loans is read while
 * the form is being filled in, and its ids are noted before the book is issued. With those ids,
 * lookUp can tell a new loan from an earlier one of the same copy to the same pupil.
 */
import { useQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';
import { library } from '@/client/endpoints/library';
import { Button } from '@/ui/Button';
import { formatDate } from '@/ui/dates';
import { Field } from '@/ui/Field';
import { Sheet } from '@/ui/Sheet';
import { StudentPick, type PickedStudent } from '@/ui/StudentPick';
import { useChange } from '@/ui/useChange';
import { useReadAtOpening } from '@/ui/useReadAtOpening';
import { readLoans } from './loan';

/** Lends a book to a pupil by the number inside its cover. */
export function IssueSheet({ onClose }: { onClose: () => void }) {
  const [typed, setTyped] = useState('');
  const [borrower, setBorrower] = useState<PickedStudent | null>(null);
  // Lets the return key in the first field move on to the borrower search.
  const search = useRef<TextInput>(null);
  // Sending and looking up both use this trimmed number, so spaces around it can't make them
  // disagree.
  const accessionNumber = typed.trim();
  // Read while the form is filled in, so that the book waits for nothing.
  const loans = useQuery(useReadAtOpening({ queryKey: ['opened', 'loans'], queryFn: readLoans }));
  // If the early reading has not arrived by the time of issuing, before reads the loans itself and
  // waits for them.
  const issue = useChange(
    ({ id: studentId }: PickedStudent) => library.issue<{ dueOn: string }>({ accessionNumber, studentId }),
    {
      touches: [['library']],
      // The pupil may have had this book before.
      before: async () => (loans.data ?? (await readLoans())).map(({ id }) => id),
      // The picked pupil is compared by full name, so the first name has to begin it and the last
      // name has to end it; a middle name in between does no harm. A loan without a student never
      // matches.
      lookUp: async ({ name }, known) =>
        (await readLoans()).find(
          ({ id, copy, student }) =>
            !known.includes(id) &&
            copy.accessionNumber === accessionNumber &&
            student &&
            name.startsWith(student.firstName) &&
            name.endsWith(student.lastName),
        ),
      // Takes dueOn from the answer of issue or from the loan that lookUp found, so both have to
      // carry it.
      done: ({ dueOn }) => ['Issued', `Due back ${formatDate(dueOn)}.`],
      failed: 'Not issued',
      onDone: onClose,
    },
  );
  // The button is disabled without a borrower, yet the press checks again, because the type of
  // borrower still allows null there.
  return (
    <Sheet
      onClose={onClose}
      title="Issue a book"
      footer={
        <Button
          label="Issue it"
          disabled={!accessionNumber || !borrower}
          busy={issue.busy}
          onPress={() => borrower && issue.run(borrower)}
        />
      }
    >
      <Field
        label="Accession number"
        required
        hint="What is written inside the cover."
        placeholder="BK-2019-00042"
        letters="capital"
        autoFocus
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => search.current?.focus()}
        value={typed}
        onChangeText={setTyped}
      />
      <StudentPick ref={search} label="Borrower" value={borrower} onChange={setBorrower} />
    </Sheet>
  );
}
