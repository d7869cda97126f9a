export { PaymentAutomationScreen as default } from '@/features/fees/automation/PaymentAutomationScreen';
