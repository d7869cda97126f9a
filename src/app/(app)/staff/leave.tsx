export { LeaveRequestsScreen as default } from '@/features/leave/LeaveRequestsScreen';
