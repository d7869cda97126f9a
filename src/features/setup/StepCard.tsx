/*
 * Frames one step of the setup: a heading, a notice if the step was done before, the fields of the
 * caller and one button. It keeps no state of its own, so the caller holds the values and sends
 * them in `onSubmit`.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Banner } from '@/ui/Banner';
import { Button } from '@/ui/Button';
import { Fields } from '@/ui/Fields';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

type StepCardProps = {
  title: string;
  detail: string;
  /** Saved before, and begun again with the usual values. */
  isDone?: boolean;
  children?: ReactNode;
  /** What the button says. */
  cta?: string;
  /**
   * Closes the fields as well as marking the button, so that nothing is altered while it is being
   * sent.
   */
  busy: boolean;
  /**
   * Holds back the button alone; the fields stay open, so that what is lacking can be filled in.
   */
  disabled?: boolean;
  onSubmit: () => void;
};

/** One step of setting a school up. */
export const StepCard = ({
  title,
  detail,
  isDone = false,
  children,
  cta = 'Save and continue',
  busy,
  disabled,
  onSubmit,
}: StepCardProps) => (
  <View style={{ gap: space.lg }}>
    <View style={{ gap: space.xs }}>
      <Text variant="title3" role="heading">
        {title}
      </Text>
      <Text variant="footnote" tone="secondary">
        {detail}
      </Text>
    </View>
    {isDone && (
      <Banner
        icon="info"
        title="This step is done already"
        detail="It starts again from the usual values, not from the school’s own. Saving it sends what stands here."
      />
    )}
    <Fields closed={busy} style={{ gap: space.lg }}>
      {children}
    </Fields>
    <Button label={cta} busy={busy} disabled={disabled} onPress={onSubmit} />
  </View>
);
