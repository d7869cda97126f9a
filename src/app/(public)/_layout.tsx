/*
 * Lays out the public pages in an `AreaStack` and hides the header on four of them.
 */
import { Stack } from 'expo-router';
import { AreaStack } from '@/shell/AreaStack';

/**
 * Each name must match a route of this group.
 */
const WITHOUT_HEADER = ['accept-invitation', 'forgot-password', 'register', 'reset-password'];

export default function PublicLayout() {
  return (
    <AreaStack>
      {WITHOUT_HEADER.map(name => (
        <Stack.Screen key={name} name={name} options={{ headerShown: false }} />
      ))}
    </AreaStack>
  );
}
