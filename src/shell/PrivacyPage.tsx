/*
 * Shows the privacy policy as a page with its own header title; the version stands above the text,
 * where the sheet has it as subtitle.
 */
import { Stack } from 'expo-router';
import { useI18n } from '@/i18n/app';
import { PolicyText, usePolicyVersion } from '@/shell/PolicyText';
import { Screen } from '@/ui/Screen';
import { Text } from '@/ui/Text';

export function PrivacyPage() {
  const { t } = useI18n();
  return (
    <Screen gap="lg">
      <Stack.Screen options={{ headerShown: true, title: t('welcome.policyTitle') }} />
      <Text variant="footnote" tone="secondary">
        {usePolicyVersion()}
      </Text>
      <PolicyText />
    </Screen>
  );
}
