import { useLocalSearchParams } from 'expo-router';
import { ResetPasswordScreen } from '@/shell/entry/ResetPasswordScreen';

export default function ResetPasswordPage() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  return <ResetPasswordScreen token={token} />;
}
