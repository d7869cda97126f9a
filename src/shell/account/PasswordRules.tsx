/*
 * Ticks off the requirements for a password as it is typed and tells forms whether it is
 * acceptable. The two answers have separate sources: the ticks come from RULES, the verdict from
 * passwordSchema. A change to one needs the same change in the other, or a fully ticked password
 * could be refused.
 */
import { View } from 'react-native';
import { useI18n } from '@/i18n/app';
import { passwordSchema } from '@/schemas';
import { Icon } from '@/ui/Icon';
import { Text } from '@/ui/Text';
import { usePalette } from '@/ui/tokens';

/**
 * [^] matches a line break too, which a dot would not. A symbol is whatever is not an ASCII letter
 * or digit, so a space or "é" counts.
 */
const RULES = {
  'password.length': /^[^]{10}/,
  'password.upper': /[A-Z]/,
  'password.lower': /[a-z]/,
  'password.number': /[0-9]/,
  'password.symbol': /[^A-Za-z0-9]/,
} as const;

export const passwordIsValid = (password: string) => passwordSchema.safeParse(password).success;

/** What a password still needs, ticked off while it is typed. */
export function PasswordRules({ value }: { value: string }) {
  const { t } = useI18n();
  const palette = usePalette();
  return (
    <View accessibilityLabel={t('password.requirements')} style={{ gap: 4 }}>
      {(Object.keys(RULES) as (keyof typeof RULES)[]).map(rule => {
        const isMet = RULES[rule].test(value);
        return (
          <View key={rule} style={{ flexDirection: 'row', alignItems: 'center', gap: 8 }}>
            <Icon
              name={isMet ? 'check' : 'close'}
              size={14}
              color={isMet ? palette.positive : palette.tertiaryLabel}
            />
            <Text variant="footnote" tone={isMet ? 'positive' : 'secondary'}>
              {t(rule)}
            </Text>
          </View>
        );
      })}
    </View>
  );
}
