/*
 * Starts the invoice list at the address's `status`; as key, a changed status mounts it anew.
 */
import { useLocalSearchParams } from 'expo-router';
import { InvoicesScreen } from '@/features/fees/invoices/InvoicesScreen';

export default function InvoicesPage() {
  const { status } = useLocalSearchParams<{ status?: string }>();
  return <InvoicesScreen key={status} initialStatus={status} />;
}
