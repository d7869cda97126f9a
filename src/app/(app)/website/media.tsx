export { WebsiteMediaScreen as default } from '@/features/website/WebsiteMediaScreen';
