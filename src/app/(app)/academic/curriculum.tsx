export { CurriculumScreen as default } from '@/features/curriculum/CurriculumScreen';
