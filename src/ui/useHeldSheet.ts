import { useHeldPage } from '@/ui/useHeldPage';

/**
 * Closes a sheet in which something is written, once the person agrees to lose what is not saved. While something is
 * on its way that closing would break, the sheet stays.
 */
export function useHeldSheet(isHeld: boolean, onClose: () => void, isBusy = false) {
  const mayLeave = useHeldPage(isHeld || isBusy, {
    message: 'What you have changed is not saved yet.',
    isBusy,
  });
  return async () => {
    if ((!isHeld && !isBusy) || (await mayLeave())) onClose();
  };
}
