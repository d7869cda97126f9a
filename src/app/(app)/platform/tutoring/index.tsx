export { TutoringConsole as default } from '@/features/tutoring/team/TutoringConsole';
