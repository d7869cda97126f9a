export { ThreadList as default } from '@/features/messages/ThreadList';
