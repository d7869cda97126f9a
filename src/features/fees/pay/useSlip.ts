import { useRef, useState } from 'react';
import { files, insight } from '@/client/endpoints/app';
import { pickDocument, pickPhoto, type PickedFile } from '@/client/files';
import { isAccountChanged } from '@/client/http';
import { isUnanswered, NotDone } from '@/client/unanswered';
import { SLIP_TYPES } from './claim';

export type SlipSource = 'camera' | 'library' | 'files';

export type SlipReading = Awaited<ReturnType<typeof insight.readReceipt>>;

type SlipState = { file: PickedFile; reading?: SlipReading; isBeingRead: boolean };

type SlipOptions = {
  /** Called without a reading when the slip goes, or another one takes its place. */
  onRead: (reading?: SlipReading) => void;
  onProblem: (problem: 'handIn.cameraDenied' | 'pay.wrongType' | 'common.failed') => void;
};

/** The bank’s slip: picked, read by a machine, and brought to the school together with the payment. */
export function useSlip({ onRead, onProblem }: SlipOptions) {
  const [slip, setSlip] = useState<SlipState | null>(null);
  /** What is attached at this very moment: a reading of anything else is of no interest. */
  const attached = useRef<PickedFile | null>(null);
  const reader = useRef<AbortController>(null);
  const uploaded = useRef<{ file: PickedFile; id: string; mayBeKept: boolean }>(null);

  const attach = (file: PickedFile | null) => {
    attached.current = file;
    reader.current?.abort();
    setSlip(file && { file, isBeingRead: file.mimeType.startsWith('image/') });
    onRead();
  };

  const read = async (file: PickedFile) => {
    reader.current = new AbortController();
    const reading = await insight.readReceipt(file, reader.current).catch(() => undefined);
    if (attached.current !== file) return;
    setSlip({ file, reading, isBeingRead: false });
    if (reading) onRead(reading);
  };

  const pick = async (source: SlipSource) => {
    try {
      const file = source === 'files' ? await pickDocument(SLIP_TYPES) : await pickPhoto(source);
      if (!file) return;
      if (file === 'denied') onProblem('handIn.cameraDenied');
      else if (!SLIP_TYPES.includes(file.mimeType)) onProblem('pay.wrongType');
      else {
        attach(file);
        if (file.mimeType.startsWith('image/')) void read(file);
      }
    } catch {
      onProblem('common.failed');
    }
  };

  /**
   * Sends something with the slip’s id. The slip travels once, however often the rest has to be sent, and is taken
   * back only if the school has surely not kept what it belongs to.
   */
  const sendWith = async <Answer>(
    file: PickedFile | undefined,
    send: (fileId?: string) => Promise<Answer>,
  ): Promise<Answer> => {
    if (!file) return send();
    // A weak line carries the slip once at a time, and what is being sent is settled.
    reader.current?.abort();
    if (uploaded.current?.file !== file) {
      const { id } = await files.upload(file, { entity: 'Payment', purpose: 'PAYMENT_RECEIPT' });
      uploaded.current = { file, id, mayBeKept: false };
    }
    const { current } = uploaded;
    try {
      return await send(current.id);
    } catch (failure) {
      // What has not arrived may still do so, and takes its slip from where it was put.
      const mayArrive = isUnanswered(failure) || failure instanceof NotDone;
      if (mayArrive || isAccountChanged(failure)) current.mayBeKept = true;
      else if (!current.mayBeKept) {
        uploaded.current = null;
        void files.remove(current.id).catch(() => {});
      }
      throw failure;
    }
  };

  return { slip, pick, remove: () => attach(null), sendWith };
}
