import { View } from 'react-native';
import { documents } from '@/client/endpoints/documents';
import type { SchoolRequest } from '@/client/endpoints/requests';
import { printDocument } from '@/client/printDocument';
import { Button } from '@/ui/Button';
import { ButtonPair } from '@/ui/ButtonPair';
import { ReasonSheet } from '@/ui/ReasonSheet';
import { useToast } from '@/ui/toast';
import { space } from '@/ui/tokens';
import { useChange } from '@/ui/useChange';
import { useSheet } from '@/ui/useSheet';
import { STEPS, type Step } from './steps';

/** What the signed-in person may do about a request. */
export function RequestActions({ request }: { request: SchoolRequest }) {
  const { id, status, canReview, isRaiser, producesDocument, staffId, studentId } = request;
  const toast = useToast();
  const asking = useSheet<Step>();
  const take = useChange(({ step, reason }: { step: Step; reason: string }) => step.take(id, reason), {
    touches: [['requests'], ['approvals'], ['me', 'worklist']],
    done: (_, { step }) => step.done,
  });
  const produceLetter = useChange(
    async () => {
      const letter = await documents.issue({
        kind: producesDocument,
        staffId: staffId ?? undefined,
        studentId: studentId ?? undefined,
        sourceEntity: 'SchoolRequest',
        sourceId: id,
      });
      toast.success(`${letter.reference} issued`, 'Opening it to print or save as a PDF.');
      await printDocument(documents.renderUrl(letter.id));
    },
    { failed: 'No letter produced' },
  );

  const isOpen = status === 'SUBMITTED' || status === 'UNDER_REVIEW';
  const isApproved = status === 'APPROVED';
  const decides = canReview && isOpen;
  const finishes = canReview && isApproved;
  const writes = canReview && !!producesDocument && (isApproved || status === 'RESOLVED');
  const withdraws = isRaiser && (isOpen || status === 'DRAFT');
  if (!decides && !finishes && !writes && !withdraws) return null;

  return (
    <View style={{ gap: space.md }}>
      {decides && (
        <>
          <Button icon="tick" label="Approve" onPress={() => asking.open(STEPS.approve)} />
          <ButtonPair>
            <Button variant="outline" label="Refuse" onPress={() => asking.open(STEPS.refuse)} />
            <Button variant="tinted" label="Pass it up" onPress={() => asking.open(STEPS.passUp)} />
          </ButtonPair>
        </>
      )}
      {finishes && <Button icon="tick" label="Mark it done" onPress={() => asking.open(STEPS.finish)} />}
      {writes && (
        <Button
          variant="tinted"
          icon="print"
          label="Produce the letter"
          busy={produceLetter.busy}
          onPress={produceLetter.run}
        />
      )}
      {withdraws && (
        <Button variant="destructive" label="Withdraw" onPress={() => asking.open(STEPS.withdraw)} />
      )}
      {asking.show((step, close) => (
        <ReasonSheet
          onClose={close}
          title={step.title}
          description={`${step.prompt}. At least a sentence — this is what the other side is shown.`}
          confirmLabel={step.confirm}
          destructive={step.destructive}
          onConfirm={reason => take.send({ step, reason })}
        />
      ))}
    </View>
  );
}
