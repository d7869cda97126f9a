export { TutorHomeScreen as default } from '@/features/tutoring/TutorHomeScreen';
