/*
 * Edits the tagline and the two colours of a school and sends them as step 1. The text typed goes
 * straight into the caller's form, even while a colour is half written; `isColour` then decides
 * both the message under a field and whether the step can be submitted.
 */
import { ColourField, isColour } from '@/ui/ColourField';
import { Field } from '@/ui/Field';
import { Text } from '@/ui/Text';
import { useStep, type StepProps } from './onboarding';
import { StepCard } from './StepCard';

export function BrandingStep(props: StepProps) {
  const { form, edit, isDone } = props;
  const { tagline, primaryColor, secondaryColor } = form;
  const save = useStep(props, { tagline, primaryColor, secondaryColor });
  // Props that both colour fields share. Seven characters are the # and its six digits.
  const colour = (value: string) => ({
    ...{ value, hint: 'As a hex code, e.g. #1d4ed8.', maxLength: 7 },
    problem: isColour(value) ? undefined : 'Six hex digits after a #',
  });
  // Both colours are sent just as typed, so the button waits until each one passes. The tagline is
  // trimmed first, and a blank one becomes undefined.
  return (
    <StepCard
      title="Make it yours"
      detail="The colours and the line that appear on your website, your sign-in page and your report cards."
      isDone={isDone}
      busy={save.busy}
      disabled={!isColour(primaryColor) || !isColour(secondaryColor)}
      onSubmit={() =>
        save.run({
          step: 1,
          branding: { tagline: tagline.trim() || undefined, primaryColor, secondaryColor },
        })
      }
    >
      <Field
        label="Tagline"
        hint="Optional. One line, under the school's name."
        placeholder="Inspiring excellence, shaping tomorrow"
        maxLength={200}
        value={tagline}
        onChangeText={text => edit({ tagline: text })}
      />
      <ColourField
        label="Primary colour"
        {...colour(primaryColor)}
        onChangeText={text => edit({ primaryColor: text })}
      />
      <ColourField
        label="Secondary colour"
        {...colour(secondaryColor)}
        onChangeText={text => edit({ secondaryColor: text })}
      />
      <Text variant="footnote" tone="secondary">
        Logos and pictures are uploaded under Website → Appearance.
      </Text>
    </StepCard>
  );
}
