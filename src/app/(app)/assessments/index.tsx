export { AssessmentsScreen as default } from '@/features/assessments/AssessmentsScreen';
