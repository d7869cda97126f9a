export { ClassChatScreen as default } from '@/features/classChat/ClassChatScreen';
