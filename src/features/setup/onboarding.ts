import type { Form } from '@/client/adapter';
import { onboarding } from '@/client/endpoints/onboarding';
import { isUnanswered } from '@/client/unanswered';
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
export const useStep = ({ isDone = false, onDone }: Partial<StepProps>) =>
  useChange(
    async (step: Form<'onboardingStep'>) => {
      try {
        await onboarding.submit(step);
      } catch (failure) {
        if (isDone || !isUnanswered(failure)) throw failure;
        const { completedSteps } = await onboarding.state<OnboardingState>();
        if (!completedSteps.includes(step.step)) throw failure;
      }
    },
    {
      touches: [['onboarding'], ['branches']],
      done: 'Saved',
      failed: 'Not saved',
      leave: onDone,
    },
  );
