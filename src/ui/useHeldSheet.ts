import { useI18n } from '@/i18n/app';
import { useHeldPage } from '@/ui/useHeldPage';

/**
 * Closes a sheet in which something is written, once the person agrees to lose what is not saved. While something is
 * on its way that closing would break, the sheet stays.
 */
export function useHeldSheet(isHeld: boolean, onClose: () => void, isBusy = false) {
  const { t } = useI18n();
  const mayLeave = useHeldPage(isHeld || isBusy, {
    message: t('saving.notSaved'),
    isBusy,
  });
  return async () => {
    if ((!isHeld && !isBusy) || (await mayLeave())) onClose();
  };
}
