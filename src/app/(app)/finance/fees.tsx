export { FeeSetupScreen as default } from '@/features/fees/setup/FeeSetupScreen';
