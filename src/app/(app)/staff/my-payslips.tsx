export { MyPayslipsScreen as default } from '@/features/payroll/MyPayslipsScreen';
