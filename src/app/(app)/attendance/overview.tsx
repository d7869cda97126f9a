export { AttendanceOverviewScreen as default } from '@/features/attendance/AttendanceOverviewScreen';
