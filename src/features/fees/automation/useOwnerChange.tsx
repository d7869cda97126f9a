import { useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { errorText } from '@/client/errorText';
import { isAccountChanged } from '@/client/http';
import { patiently } from '@/client/patiently';
import { failureTitle, isUnanswered } from '@/client/unanswered';
import { useI18n } from '@/i18n/app';
import { dropSecondTap, nextStepWillStand, nextTapIsMeant } from '@/ui/tapped';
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
 * Changes to how the school’s money is checked, one at a time. Where the school first wants to know who asks, `stepUp`
 * opens above everything else, and the same change is then sent again. Draw `stepUp` last, after the page’s own
 * sheets. A change is told as done when the page shows it.
 */
export function useOwnerChange() {
  const { t } = useI18n();
  const toast = useToast();
  const cache = useQueryClient();
  const question = useSheet<OwnerChange>();
  const begun = useRef(false);
  const [busy, setBusy] = useState(false);
  const readAgain = () => cache.invalidateQueries({ queryKey: ['payment-automation'] });

  const send = async (change: OwnerChange) => {
    if (begun.current) return;
    begun.current = true;
    setBusy(true);
    const nextStepStands = nextStepWillStand();
    try {
      await change.action();
      await patiently(readAgain());
      nextStepStands();
      if (change.done) toast.success(change.done);
    } catch (error) {
      nextTapIsMeant();
      if (needsStepUp(error)) question.open(change);
      else if (!isAccountChanged(error)) {
        if (isUnanswered(error)) void readAgain();
        toast.error(failureTitle(error, 'Not changed', t), errorText(error, t));
      }
    }
    begun.current = false;
    setBusy(false);
  };

  return {
    run: (action: OwnerChange['action'], done?: string) => {
      // The second of two taps on a phone lands on the button that would revoke it.
      if (!dropSecondTap()) void send({ action, done });
    },
    busy,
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

export type OwnerChanges = ReturnType<typeof useOwnerChange>;
