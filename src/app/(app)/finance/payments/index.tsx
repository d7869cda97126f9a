export { PaymentsScreen as default } from '@/features/fees/payments/PaymentsScreen';
