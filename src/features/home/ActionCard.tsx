/*
 * Draws a card with an icon badge above a title and a line of detail, all of it one press target.
 * It grows with flex 1, so two cards side by side in a row share the width.
 */
import { FittingText } from '@/ui/FittingText';
import { IconBadge, type IconName } from '@/ui/Icon';
import { Press } from '@/ui/Press';
import { Text } from '@/ui/Text';
import { radius, space, usePalette, type HueName } from '@/ui/tokens';

interface ActionCardProps {
  icon: IconName;
  /**
   * Colours the badge; the card's own background comes from the palette.
   */
  hue: HueName;
  title: string;
  /**
   * Shown below the title and also joined to it in the accessibility label.
   */
  detail: string;
  onPress: () => void;
}

/** One of the few things that a person does every day. */
export function ActionCard({ icon, hue, title, detail, onPress }: ActionCardProps) {
  const palette = usePalette();
  return (
    <Press
      onPress={onPress}
      accessibilityLabel={`${title}, ${detail}`}
      style={{
        flex: 1,
        minHeight: 132,
        gap: 3,
        padding: space.lg,
        borderRadius: radius.lg,
        borderCurve: 'continuous',
        backgroundColor: palette.surface,
      }}
    >
      <IconBadge icon={icon} hue={hue} size={38} />
      <FittingText variant="headline" style={{ marginTop: 8 }}>
        {title}
      </FittingText>
      <Text variant="footnote" tone="secondary">
        {detail}
      </Text>
    </Press>
  );
}
