export { PlatformEmailScreen as default } from '@/features/service/email/PlatformEmailScreen';
