export { FinanceHomeScreen as default } from '@/features/fees/FinanceHomeScreen';
