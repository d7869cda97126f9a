export { WebsitePagesScreen as default } from '@/features/website/WebsitePagesScreen';
