import { View } from 'react-native';
import { ProgressBar } from '@/ui/Progress';
import { Text } from '@/ui/Text';
import type { progressOf } from './course';

interface CoveredBarProps {
  progress: ReturnType<typeof progressOf>;
  /** The same in words. */
  label: string;
}

/** How many of a subject's chapters the class has been through. */
export const CoveredBar = ({ progress: { percent }, label }: CoveredBarProps) => (
  <View
    accessible
    accessibilityRole="progressbar"
    aria-label={label}
    aria-valuemin={0}
    aria-valuemax={100}
    aria-valuenow={percent}
    style={{ gap: 6 }}
  >
    <ProgressBar value={percent} hue="green" />
    <Text variant="footnote" tone="secondary">
      {label}
    </Text>
  </View>
);
