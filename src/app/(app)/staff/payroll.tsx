export { PayrollScreen as default } from '@/features/payroll/PayrollScreen';
