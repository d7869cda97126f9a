/*
 * Holds the two closing cards of the setup, neither of which has a field to fill in. The first
 * sends an empty import as step 5, which lets the wizard move on; the second sends the
 * confirmation as step 6, or shows a banner instead once the school is complete.
 */
import { Banner } from '@/ui/Banner';
import { Text } from '@/ui/Text';
import { useStep, type StepProps } from './onboarding';
import { StepCard } from './StepCard';

export function ImportStep(props: StepProps) {
  const save = useStep(props);
  return (
    <StepCard
      title="Bring your data across"
      detail="Optional, and the only step you can skip outright."
      cta="Skip for now"
      busy={save.busy}
      onSubmit={() => save.run({ step: 5, import: {} })}
    >
      <Banner
        title="Bulk import is not built yet"
        detail="Students are admitted one at a time under Students, and staff are added under People. Skipping this changes nothing you cannot do later."
      />
    </StepCard>
  );
}

export function ConfirmStep({ isComplete }: { isComplete: boolean }) {
  // The hook comes before the early return because React needs the same hooks in each render, and
  // `isComplete` can change between two of them. This card has no step props to pass on, hence the
  // empty object.
  const save = useStep({});
  if (isComplete) {
    return (
      <Banner
        tone="positive"
        icon="tick"
        title="The school is live"
        detail="Every step above can be re-run, and nothing about them is locked."
      />
    );
  }
  return (
    <StepCard
      title="Go live"
      detail="Steps one to four have to be done first; step five is optional."
      cta="Go live"
      busy={save.busy}
      onSubmit={() => save.run({ step: 6, confirm: true })}
    >
      <Text variant="footnote" tone="secondary">
        Nothing is locked by going live. It marks the school as set up, which stops this wizard greeting you
        every time you sign in.
      </Text>
    </StepCard>
  );
}
