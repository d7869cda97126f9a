import { useLocalSearchParams } from 'expo-router';
import { ForgotPassword } from '@/shell/entry/ForgotPassword';

export default function ForgotPasswordPage() {
  const { identifier } = useLocalSearchParams<{ identifier?: string }>();
  return <ForgotPassword initial={identifier} />;
}
