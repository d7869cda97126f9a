export { TutorProfileScreen as default } from '@/features/tutoring/TutorProfileScreen';
