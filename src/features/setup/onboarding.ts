import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { onboarding } from '@/client/endpoints/onboarding';
import { useChange } from '@/ui/useChange';

/** How far the school has been set up. */
export interface OnboardingState {
  /** Where the school says to go on. */
  currentStep: number;
  completedSteps: number[];
  steps: { step: number; title: string }[];
  /** The school has gone live. */
  isComplete: boolean;
}

export type StepProps = {
  /** Saved before: what stands on the card is not what was saved then. */
  isDone: boolean;
  /** The step is saved and its card still in sight. */
  onDone: () => void;
};

/**
 * Saves one step. The school says whether it has one whose answer was lost, so that nobody is invited twice; of a step
 * that was done before nobody can tell.
 */
export function useStep({ isDone = false, onDone }: Partial<StepProps>) {
  const [isFirst] = useState(!isDone);
  return useChange((step: Form<'onboardingStep'>) => onboarding.submit(step), {
    lookUp: isFirst
      ? async ({ step }) =>
          (await onboarding.state<OnboardingState>()).completedSteps.includes(step) || undefined
      : undefined,
    // What is corrected after a lost answer is sent.
    about: step => JSON.stringify(step),
    touches: [['onboarding'], ['branches']],
    done: 'Saved',
    failed: 'Not saved',
    leave: onDone,
  });
}
