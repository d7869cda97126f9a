export { PlatformEmailScreen as default } from '@/features/platform/email/PlatformEmailScreen';
