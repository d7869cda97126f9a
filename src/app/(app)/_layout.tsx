/*
 * Lays the routes out in AreaStack, without a header over the tabs.
 */
import { Stack } from 'expo-router';
import { AreaStack } from '@/shell/AreaStack';

export default function AppLayout() {
  return (
    <AreaStack>
      <Stack.Screen name="(tabs)" options={{ headerShown: false }} />
    </AreaStack>
  );
}
