import { PATIENCE_MS } from '@/client/patiently';
import { ask } from '@/device/question';
import { useI18n } from '@/i18n/app';
import type { SheetProps } from '@/ui/Sheet';
import { useDebounced } from '@/ui/useDebounced';
import { useMayLeave, type Leaving } from '@/ui/useHeldPage';
import { useMuchWritten } from '@/ui/written';

type WayOut = Pick<SheetProps, 'holds' | 'stays' | 'closableWhileBusy' | 'onClose'> & {
  isOpen: boolean;
  isSaving: boolean;
};

/** Whether somebody may leave a sheet, and what they are asked first. */
export function useWayOut({ isOpen, isSaving, holds, stays, closableWhileBusy, onClose }: WayOut) {
  const { t } = useI18n();
  const { hasMuch, tell: tellWritten } = useMuchWritten();
  const isHeld = (isOpen && (holds ?? hasMuch)) || !!stays;
  const leaving: Leaving = { message: t('saving.notSaved'), isBusy: stays };
  const mayLeave = useMayLeave(leaving);

  // Who closed it before the answer would miss a refusal with all that they wrote, or fill it in and send it again. Where
  // none comes for long they may, once they know that.
  const isLineDead = useDebounced(isSaving, PATIENCE_MS) && isSaving && !stays && !closableWhileBusy;
  const isLocked = isSaving && !isLineDead && !closableWhileBusy;
  const mayGiveUp = () =>
    ask({
      title: t('saving.noAnswer'),
      message: t('saving.asFirstSentDetail'),
      yes: t('marks.discard'),
      no: t('common.cancel'),
    });

  return {
    isLocked,
    /** What every way out calls. */
    leave: async () => {
      if (isLocked) return;
      const question = isLineDead ? mayGiveUp : isHeld && mayLeave;
      if (!question || (await question())) onClose();
    },
    /** For the fields: what somebody has written may be too much to lose. */
    tellWritten,
    /** What is asked before the page below is left. */
    heldPage: isHeld && leaving,
  };
}
