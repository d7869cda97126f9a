export { CourseSpacesScreen as default } from '@/features/courses/CourseSpacesScreen';
