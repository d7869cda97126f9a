/*
 * Offers the steps that a person may take on a request, and the letter that may come of it. The
 * status and the person's part in the request decide which buttons appear. A pressed step opens a
 * sheet that asks for a reason; confirming it sends the step, its reason and the request as it was
 * at the press. The letter goes another way: it is issued without a reason and then handed to
 * printing.
 */
import { View } from 'react-native';
import { documents, type IssuedDocument } from '@/client/endpoints/documents';
import { requests, type SchoolRequest } from '@/client/endpoints/requests';
import { documentType } from '@/domain/officialDocuments';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSave } from '@/ui/useSave';
import { useSheet } from '@/ui/useSheet';
import { STEPS, type Step } from './steps';
import { usePrinting } from './usePrinting';

interface Asked {
  step: Step;
  /** The request as it stood when the step was begun. */
  before: SchoolRequest;
}

/** What the signed-in person may do about a request. */
export function RequestActions({ request }: { request: SchoolRequest }) {
  const { id, status, canReview, isRaiser, producesDocument, staffId, studentId } = request;
  const printing = usePrinting();
  const asking = useSheet<Asked>();
  // One change serves all steps: the step itself knows which call to make, how to tell that it was
  // taken and what to say afterwards.
  const take = useChange(({ step, reason }: Asked & { reason: string }) => step.take(id, reason), {
    touches: [['requests'], ['approvals'], ['me', 'worklist']],
    // Finds out whether the step took effect by reading the request again and letting the step
    // compare it with the one from before. Gives the fresh request if so, and a falsy value if
    // not.
    lookUp: async ({ step, before }) => {
      const now = await requests.detail(id);
      return step.isTaken(now, before) && now;
    },
    done: (_, { step }) => step.done,
  });
  // The request has null for a person it lacks, turned into undefined here. The same object picks
  // the list, forms its key and goes into the new letter.
  const person = { staffId: staffId ?? undefined, studentId: studentId ?? undefined };
  const produceLetter = useSave({
    list: { queryKey: ['documents', 'about', person], queryFn: () => documents.list(person) },
    body: () => ({ ...person, kind: producesDocument, sourceEntity: 'SchoolRequest', sourceId: id }),
    add: documents.issue<IssuedDocument>,
    // The listed documents are all about this person, so the title tells which of them is the
    // letter of this kind.
    isIt: ({ title }, { kind }) => title === documentType(kind ?? '')?.title,
    touches: [['documents']],
    done: ({ reference }) => [`${reference} issued`, 'Opening it to print or save as a PDF.'],
    failed: 'No letter produced',
    // Printing needs the id of the issued letter, so it can't begin earlier.
    onDone: letter => printing.run(letter.id),
  });

  // Keeps the request of this moment, since the prop may be refreshed while the sheet is open.
  const ask = (step: Step) => asking.open({ step, before: request });
  const isOpen = status === 'SUBMITTED' || status === 'UNDER_REVIEW';
  const isApproved = status === 'APPROVED';
  const decides = canReview && isOpen;
  const finishes = canReview && isApproved;
  // A letter can still be produced once the work is done. An approved request with a letter shows
  // its reviewer both "Mark it done" and "Produce the letter".
  const writes = canReview && !!producesDocument && (isApproved || status === 'RESOLVED');
  // A draft can be withdrawn by its raiser, though no reviewer can decide it yet.
  const withdraws = isRaiser && (isOpen || status === 'DRAFT');
  // Stands below all hooks, which have to run in the same order on each render. A resolved request
  // without a letter ends here.
  if (!decides && !finishes && !writes && !withdraws) return null;

  return (
    <View style={{ gap: space.md }}>
      {decides && (
        <>
          <Button icon="tick" label="Approve" onPress={() => ask(STEPS.approve)} />
          <ButtonPair>
            <Button variant="outline" label="Refuse" onPress={() => ask(STEPS.refuse)} />
            <Button variant="tinted" label="Pass it up" onPress={() => ask(STEPS.passUp)} />
          </ButtonPair>
        </>
      )}
      {finishes && <Button icon="tick" label="Mark it done" onPress={() => ask(STEPS.finish)} />}
      {writes && (
        <Button
          variant="tinted"
          icon="print"
          label="Produce the letter"
          busy={produceLetter.busy || printing.busy}
          onPress={produceLetter.run}
        />
      )}
      {withdraws && <Button variant="destructive" label="Withdraw" onPress={() => ask(STEPS.withdraw)} />}
      {asking.show(({ step, before }, close) => (
        <ReasonSheet
          onClose={close}
          title={step.title}
          about={before.title}
          description={`${step.prompt}. At least a sentence — this is what the other side is shown.`}
          confirmLabel={step.confirm}
          destructive={step.destructive}
          onConfirm={reason => take.send({ step, before, reason })}
        />
      ))}
    </View>
  );
}
