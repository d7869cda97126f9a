import { router } from 'expo-router';
import { ask } from '@/device/question';
import { useI18n } from '@/i18n/app';
import { useSession } from '@/shell/session';
import { Button, type ButtonVariant } from '@/ui/Button';

/**
 * Leads back to the sign-in page as it was left. Whoever is signed in on this phone may be somebody else, and is signed
 * out first or goes home.
 */
export function ToSignIn({ label, variant = 'plain' }: { label: string; variant?: ButtonVariant }) {
  const { t } = useI18n();
  const { state, signOut, isLeaving } = useSession();
  const toSignIn = async () => {
    if (state.status === 'signed-in') {
      const leaves = await ask({
        title: t('toSignIn.whoIsIn', { name: state.snapshot.user.displayName }),
        message: t('toSignIn.signOutFirst'),
        yes: t('me.signOut'),
        no: t('toSignIn.stay'),
      });
      if (!leaves) return router.dismissTo('/');
      await signOut();
    }
    router.dismissTo('/sign-in');
  };
  return <Button variant={variant} label={label} busy={isLeaving} onPress={toSignIn} />;
}
