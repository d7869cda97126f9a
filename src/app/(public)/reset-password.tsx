import { useLocalSearchParams } from 'expo-router';
import { ResetPassword } from '@/shell/entry/ResetPassword';

export default function ResetPasswordPage() {
  const { token } = useLocalSearchParams<{ token?: string }>();
  return <ResetPassword token={token} />;
}
