/*
 * Opens the forgotten password page, passing on an identifier from the query as its initial value,
 * if there is one.
 */
import { useLocalSearchParams } from 'expo-router';
import { ForgotPasswordScreen } from '@/shell/entry/ForgotPasswordScreen';

export default function ForgotPasswordPage() {
  const { identifier } = useLocalSearchParams<{ identifier?: string }>();
  return <ForgotPasswordScreen initial={identifier} />;
}
