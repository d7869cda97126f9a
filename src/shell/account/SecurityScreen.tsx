/*
 * Stacks the password form and the two-step sign-in card on one page, passing them no props.
 */
import { useI18n } from '@/i18n/app';
import { Screen } from '@/ui/Screen';
import { ChangePassword } from './ChangePassword';
import { TwoStep } from './TwoStep';

export function SecurityScreen() {
  const { t } = useI18n();
  return (
    <Screen title={t('settings.security')}>
      <ChangePassword />
      <TwoStep />
    </Screen>
  );
}
