export { SetupScreen as default } from '@/features/timetable/SetupScreen';
