import { Stack } from 'expo-router';
import type { ReactNode } from 'react';
import { headerTitle, usePalette } from '@/ui/tokens';

/** The header bar of every page that has one. */
export function useHeaderLook() {
  const { canvas, accent, label } = usePalette();
  return {
    headerShadowVisible: false,
    headerStyle: { backgroundColor: canvas },
    headerTintColor: accent,
    headerTitleStyle: headerTitle(label),
    headerBackButtonDisplayMode: 'minimal',
  } as const;
}

/** The stack of the signed-in area and of the public pages; each page sets its own title. */
export function AreaStack({ children }: { children?: ReactNode }) {
  const { canvas } = usePalette();
  const header = useHeaderLook();
  return (
    <Stack
      screenOptions={{
        ...header,
        // Until a page has set its own title, its route's name would stand there.
        title: '',
        contentStyle: { backgroundColor: canvas },
        animation: 'ios_from_right',
      }}
    >
      {children}
    </Stack>
  );
}
