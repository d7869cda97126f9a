import { errorText } from '@/client/errorText';
import { isAccountChanged } from '@/client/http';
import { useI18n } from '@/i18n/app';
import { useToast } from '@/ui/toast';
import { useSheet } from '@/ui/useSheet';
import { needsStepUp } from './refusals';
import { StepUpSheet } from './StepUpSheet';

interface OwnerChange {
  /** The calls of one change, and what the page does once the school has taken it. */
  action: () => Promise<unknown>;
  done?: string;
}

/**
 * Changes to how the school’s money is checked. Where the school first wants to know who asks, `stepUp` opens above
 * everything else, and the same change is then sent again. Draw `stepUp` last, after the page’s own sheets.
 */
export function useOwnerChange() {
  const { t } = useI18n();
  const toast = useToast();
  const question = useSheet<OwnerChange>();

  const send = async (change: OwnerChange) => {
    try {
      await change.action();
      if (change.done) toast.success(change.done);
    } catch (error) {
      if (isAccountChanged(error)) return;
      if (needsStepUp(error)) question.open(change);
      else toast.error('Not changed', errorText(error, t));
    }
  };

  return {
    run: (action: OwnerChange['action'], done?: string) => send({ action, done }),
    stepUp: question.show((change, close) => (
      <StepUpSheet
        onClose={close}
        onConfirmed={() => {
          close();
          void send(change);
        }}
      />
    )),
  };
}
