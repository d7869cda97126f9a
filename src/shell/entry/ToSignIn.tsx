import { router } from 'expo-router';
import { useSession } from '@/shell/session';
import { Button, type ButtonVariant } from '@/ui/Button';

/** Leads back to the sign-in page as it was left; those who are signed in go home. */
export function ToSignIn({ label, variant = 'plain' }: { label: string; variant?: ButtonVariant }) {
  const { state } = useSession();
  const place = state.status === 'signed-in' ? '/' : '/sign-in';
  return <Button variant={variant} label={label} onPress={() => router.dismissTo(place)} />;
}
