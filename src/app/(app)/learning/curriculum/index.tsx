export { SyllabusListScreen as default } from '@/features/learning/curriculum/SyllabusListScreen';
