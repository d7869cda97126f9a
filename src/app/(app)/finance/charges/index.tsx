export { ChargesScreen as default } from '@/features/fees/charges/ChargesScreen';
