/*
 * Puts the `MediaLibrary` on a screen of its own, under a reminder that its pictures may become
 * public.
 */
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';
import { MediaLibrary } from './MediaLibrary';

export const WebsiteMediaScreen = () => (
  <Screen title="Pictures" gap="lg">
    <Text variant="footnote" tone="secondary">
      Photographs and logos for the website. Anything here can appear on a public page.
    </Text>
    <MediaLibrary />
  </Screen>
);
