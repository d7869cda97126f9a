export { SiteHealthScreen as default } from '@/features/platform/SiteHealthScreen';
