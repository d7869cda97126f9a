export { WebsiteNavigationScreen as default } from '@/features/website/WebsiteNavigationScreen';
