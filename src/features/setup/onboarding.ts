import { useState } from 'react';
import type { Form } from '@/client/adapter';
import { onboarding } from '@/client/endpoints/onboarding';
import { fieldProblems } from '@/client/fieldProblems';
import { likelyYear } from '@/features/years/newYear';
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

/** What the steps ask for. The page keeps it, so that a look at another step costs nothing of it. */
export interface SetupForm {
  tagline: string;
  primaryColor: string;
  secondaryColor: string;
  curriculum: Academic['curriculumFramework'];
  terms: Academic['termStructure'];
  scale: Academic['gradingScaleTemplate'];
  startsOn: string;
  endsOn: string;
  /** The first is the head office. */
  campuses: readonly { name: string; code: string; city: string }[];
  people: readonly Invited[];
}
type Academic = Extract<Form<'onboardingStep'>, { step: 2 }>['academic'];
export type Invited = { firstName: string; lastName: string; email: string; role: string };

export const someone = (role: string): Invited => ({ firstName: '', lastName: '', email: '', role });

/** What a school usually has. */
export function usualSetup(): SetupForm {
  const { startsOn, endsOn } = likelyYear(true);
  return {
    tagline: '',
    primaryColor: '#1d4ed8',
    secondaryColor: '#0f766e',
    curriculum: 'ETHIOPIAN_MOE_2025',
    terms: 'SEMESTER',
    scale: 'MOE_STANDARD',
    startsOn,
    endsOn,
    campuses: [{ name: '', code: 'MAIN', city: '' }],
    people: [someone('SCHOOL_ADMIN')],
  };
}

export type StepProps = {
  form: SetupForm;
  edit: (change: Partial<SetupForm>) => void;
  /** The school has these. */
  settle: (saved: Partial<SetupForm>) => void;
  /** Saved before: what stands on the card is not what was saved then. */
  isDone: boolean;
  /** On its way to the school, perhaps since before somebody looked at another step. */
  isSaving: boolean;
  onSaving: (isSaving: boolean) => void;
  /** The step is saved and its card still in sight. */
  onDone: () => void;
};

/**
 * Saves one step and its `fields`. The school says whether it has one whose answer was lost, so that nobody is invited
 * twice; of a step that was done before nobody can tell.
 */
export function useStep(
  { isDone = false, onDone, settle, isSaving = false, onSaving }: Partial<StepProps>,
  fields: Partial<SetupForm> = {},
) {
  const [isFirst] = useState(!isDone);
  const submit = async (step: Form<'onboardingStep'>) => {
    onSaving?.(true);
    return onboarding.submit(step).finally(() => onSaving?.(false));
  };
  const save = useChange(submit, {
    lookUp: isFirst
      ? async ({ step }) => (await onboarding.state<OnboardingState>()).completedSteps.includes(step)
      : undefined,
    // What is corrected after a lost answer is sent.
    about: step => JSON.stringify(step),
    touches: [['onboarding'], ['branches'], ['academic']],
    done: 'Saved',
    failed: 'Not saved',
    onDone: () => settle?.(fields),
    leave: onDone,
    // The last step leads to none: its button stands there until the page knows that the school is live.
    waits: !onDone,
  });
  /** The school counts the rows as they were sent. One that somebody has changed since is another one. */
  const [sentRows, setSentRows] = useState<readonly object[]>([]);
  return {
    run: (step: Form<'onboardingStep'>, rows: readonly object[] = []) => {
      setSentRows(rows);
      save.run(step);
    },
    busy: save.busy || isSaving,
    problemsOf: (list: 'branches' | 'users', row: object) =>
      fieldProblems(save.failure, `${list}.${sentRows.indexOf(row)}`),
  };
}
