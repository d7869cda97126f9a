/*
 * Opens the invoice from the path; the key resets the screen between invoices.
 */
import { useLocalSearchParams } from 'expo-router';
import { InvoiceScreen } from '@/features/fees/invoices/InvoiceScreen';

export default function InvoicePage() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <InvoiceScreen key={id} id={id} />;
}
