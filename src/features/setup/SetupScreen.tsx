/*
 * Leads an owner or administrator through the setup, one step at a time. The server's state says
 * which steps are done and where to begin, while the choice of step, the unsaved edits and the
 * saves under way are held in `Wizard`. Each step gets them as props and is mounted anew when
 * another is shown, so whatever must outlast a step belongs in `Wizard`.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { onboarding } from '@/client/endpoints/onboarding';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { Card } from '@/ui/Card';
import { ChipPick } from '@/ui/Chip';
import { InSight } from '@/ui/InSight';
import { ProgressBar } from '@/ui/Progress';
import { Reading } from '@/ui/Reading';
import { Screen } from '@/ui/Screen';
import { StateView } from '@/ui/StateView';
import { Text } from '@/ui/Text';
import { useEdits } from '@/ui/useEdits';
import { useHeldPage } from '@/ui/useHeldPage';
import { AcademicStep } from './AcademicStep';
import { BranchesStep } from './BranchesStep';
import { BrandingStep } from './BrandingStep';
import { ConfirmStep, ImportStep } from './LastSteps';
import { usualSetup, type OnboardingState, type SetupForm } from './onboarding';
import { UsersStep } from './UsersStep';

/**
 * Going live is left out since its card takes other props. For 6 the lookup gives undefined, and
 * `ConfirmStep` is drawn instead.
 */
const STEPS = new Map([
  [1, BrandingStep],
  [2, AcademicStep],
  [3, BranchesStep],
  [4, UsersStep],
  [5, ImportStep],
]);
const GOING_LIVE = 6;

/** Sets a new school up, step by step. */
export function SetupScreen() {
  // The wizard is a component of its own so that its hooks, and the request among them, run only
  // for those who may change the school.
  if (!useCan()('school:update')) {
    return (
      <Screen title="School setup">
        <StateView
          icon="lock"
          title="Setting the school up is the owner's and the administrator's"
          detail="Ask one of them."
        />
      </Screen>
    );
  }
  return <Wizard />;
}

function Wizard() {
  const state = useQuery({ queryKey: ['onboarding'], queryFn: () => onboarding.state<OnboardingState>() });
  // Undefined until a chip is pressed or a step is finished. From then on it wins over the
  // `currentStep` of the server, even when the state is read again.
  const [chosen, choose] = useState<number>();
  // Passed as an initialiser, so the usual values are worked out once per mount. The edits are
  // laid over them for the form.
  const [usual] = useState(usualSetup);
  const { edits, isEdited, edit, settle } = useEdits<SetupForm>();
  useHeldPage(isEdited);
  // A list, because somebody can move to another step while one is still being saved. Starting
  // step 2 and then step 3 gives [2, 3]; when step 2 ends, [3] is left.
  const [underWay, setUnderWay] = useState<readonly number[]>([]);
  return (
    <Screen title={state.data?.isComplete ? 'School settings' : 'Setting up'} shows={[state]}>
      <Reading of={state} loading={<StateView loading />}>
        {({ currentStep, completedSteps, steps, isComplete }) => {
          // With `currentStep` 3 and nothing chosen this is 3; after a press on the first chip it
          // is 1.
          const shown = chosen ?? currentStep;
          const Step = STEPS.get(shown);
          return (
            <>
              <Progress share={completedSteps.length / Math.max(1, steps.length)} isComplete={isComplete} />
              {/* The button that leads to the next step may stand a page further down. */}
              <InSight when={chosen}>
                <ChipPick
                  options={steps.map(({ step, title }) => ({
                    value: step,
                    label: `${completedSteps.includes(step) ? '✓' : step} ${title}`,
                  }))}
                  value={shown}
                  onChange={choose}
                />
              </InSight>
              {Step && (
                <Step
                  key={shown}
                  form={{ ...usual, ...edits }}
                  edit={edit}
                  settle={settle}
                  isSaving={underWay.includes(shown)}
                  onSaving={isSaving =>
                    setUnderWay(now => (isSaving ? [...now, shown] : now.filter(step => step !== shown)))
                  }
                  isDone={completedSteps.includes(shown)}
                  onDone={() => choose(shown + 1)}
                />
              )}
              {shown === GOING_LIVE && <ConfirmStep isComplete={isComplete} />}
            </>
          );
        }}
      </Reading>
    </Screen>
  );
}

/**
 * `share` runs from 0 to 1 and the bar takes a percentage: three of six steps done give 0.5, drawn
 * as 50. The caller divides by at least 1, so an empty list of steps gives 0.
 */
function Progress({ share, isComplete }: { share: number; isComplete: boolean }) {
  const { school } = useSignedIn().snapshot;
  return (
    <Card>
      <Text variant="headline">
        {isComplete ? 'The school is live' : `Setting up ${school?.name ?? 'the school'}`}
      </Text>
      <Text variant="footnote" tone="secondary">
        {isComplete
          ? 'Everything here can be changed later. Nothing is locked once the school is live.'
          : 'Six steps. Progress is saved as you go, so this can be finished on another day or another device.'}
      </Text>
      <ProgressBar value={share * 100} />
    </Card>
  );
}
