export { SyllabusListScreen as default } from '@/features/syllabus/SyllabusListScreen';
