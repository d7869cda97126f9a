export { WebsiteGalleryScreen as default } from '@/features/website/WebsiteGalleryScreen';
