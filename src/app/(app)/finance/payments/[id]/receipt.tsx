/*
 * The path's `id` is the payment's, so it goes on as `paymentId`.
 */
import { useLocalSearchParams } from 'expo-router';
import { ReceiptScreen } from '@/features/fees/payments/ReceiptScreen';

export default function ReceiptPage() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <ReceiptScreen key={id} paymentId={id} />;
}
