import { useLocalSearchParams } from 'expo-router';
import { ResetPasswordScreen } from '@/shell/entry/ResetPasswordScreen';

export default function ResetPasswordPage() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  // Another link begins afresh, also while the page is open.
  return <ResetPasswordScreen key={token} token={token} />;
}
