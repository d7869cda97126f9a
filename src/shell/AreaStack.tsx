import { Stack } from 'expo-router';
import type { ReactNode } from 'react';
import { usePalette } from '@/ui/tokens';

/** The stack of the signed-in area and of the public pages; each page sets its own title. */
export function AreaStack({ children }: { children?: ReactNode }) {
  const palette = usePalette();
  return (
    <Stack
      screenOptions={{
        headerShadowVisible: false,
        headerStyle: { backgroundColor: palette.canvas },
        headerTintColor: palette.accent,
        headerTitleStyle: { color: palette.label, fontWeight: '600', fontSize: 17 },
        headerBackButtonDisplayMode: 'minimal',
        contentStyle: { backgroundColor: palette.canvas },
        animation: 'ios_from_right',
      }}
    >
      {children}
    </Stack>
  );
}
