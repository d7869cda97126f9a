export { FeeStandingScreen as default } from '@/features/fees/standing/FeeStandingScreen';
