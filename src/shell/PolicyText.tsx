/*
 * Renders the privacy policy's headed sections from the domain data and offers its version line
 * apart, so that the sheet and the page can each place it.
 */
import { View } from 'react-native';
import { PRIVACY_POLICY, PRIVACY_POLICY_VERSION } from '@/domain/privacyPolicy';
import { useI18n } from '@/i18n/app';
import { Text } from '@/ui/Text';
import { space } from '@/ui/tokens';

/**
 * Call it unconditionally while rendering, since it is a hook. Only the label is translated, not
 * the version.
 */
export function usePolicyVersion() {
  const { t } = useI18n();
  return `${t('welcome.policyVersion')} ${PRIVACY_POLICY_VERSION}`;
}

/** The whole privacy policy. It is written in English only. */
export function PolicyText() {
  return (
    <View style={{ gap: space.xl }}>
      {PRIVACY_POLICY.map(({ heading, paragraphs }) => (
        <View key={heading} style={{ gap: space.sm }}>
          <Text variant="headline" accessibilityRole="header">
            {heading}
          </Text>
          {paragraphs.map(paragraph => (
            <Text key={paragraph} variant="subhead" tone="secondary">
              {paragraph}
            </Text>
          ))}
        </View>
      ))}
    </View>
  );
}
