export { TutoringBrowseScreen as default } from '@/features/tutoring/TutoringBrowseScreen';
