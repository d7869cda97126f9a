export { WebsiteMessagesScreen as default } from '@/features/website/WebsiteMessagesScreen';
