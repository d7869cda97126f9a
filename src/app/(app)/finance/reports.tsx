export { FinanceReportsScreen as default } from '@/features/fees/reports/FinanceReportsScreen';
