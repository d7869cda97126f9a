import { router } from 'expo-router';
import { useI18n } from '@/i18n/app';
import { useSession } from '@/shell/session';
import { Button, type ButtonVariant } from '@/ui/Button';
import { confirm } from '@/ui/confirm';

/**
 * Leads back to the sign-in page as it was left. Whoever is signed in on this phone may be somebody else, and is signed
 * out first or goes home.
 */
export function ToSignIn({ label, variant = 'plain' }: { label: string; variant?: ButtonVariant }) {
  const { t } = useI18n();
  const { state, signOut, isLeaving } = useSession();
  const toSignIn = async () => {
    if (state.status === 'signed-in') {
      const leaves = await confirm(
        t('toSignIn.whoIsIn', { name: state.snapshot.user.displayName }),
        t('me.signOut'),
        t('toSignIn.stay'),
        t('toSignIn.signOutFirst'),
      );
      if (!leaves) return router.dismissTo('/');
      await signOut();
    }
    router.dismissTo('/sign-in');
  };
  return <Button variant={variant} label={label} busy={isLeaving} onPress={toSignIn} />;
}
