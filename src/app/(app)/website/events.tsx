export { WebsiteEventsScreen as default } from '@/features/website/WebsiteEventsScreen';
