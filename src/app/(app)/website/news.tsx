export { WebsiteNewsScreen as default } from '@/features/website/WebsiteNewsScreen';
