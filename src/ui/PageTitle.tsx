import { Stack } from 'expo-router';
import { useWindowDimensions } from 'react-native';
import { headerTitle, usePalette } from '@/ui/tokens';

/** How wide a letter of the header bar is on the average, and what the bar needs for the way back. */
const LETTER = 9;
const BESIDE_TITLE = 68;

/** What the header bar calls a page, in the colour of the moment: a title alone would keep the one before. */
export function PageTitle({ title }: { title: string }) {
  const palette = usePalette();
  const { width, fontScale } = useWindowDimensions();
  const isLong = title.length * LETTER * fontScale > width - BESIDE_TITLE;
  return <Stack.Screen options={{ title, headerTitleStyle: headerTitle(palette.label, isLong) }} />;
}
