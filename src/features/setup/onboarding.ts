import type { Form } from '@/client/adapter';
import { onboarding } from '@/client/endpoints/onboarding';
import { unlessUnanswered } from '@/client/unanswered';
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

/** Saves one step. */
export const useStep = (onDone?: () => void) =>
  useChange((step: Form<'onboardingStep'>) => onboarding.submit(step), {
    touches: [['onboarding'], ['branches']],
    done: 'Saved',
    failed: unlessUnanswered('Not saved'),
    leave: onDone,
  });
