export { RefundsScreen as default } from '@/features/fees/refunds/RefundsScreen';
