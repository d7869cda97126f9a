export { CourseSpacesScreen as default } from '@/features/learning/CourseSpacesScreen';
