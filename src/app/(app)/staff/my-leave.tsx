export { MyLeaveScreen as default } from '@/features/leave/MyLeaveScreen';
