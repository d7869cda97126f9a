export { SummariesScreen as default } from '@/features/ai/SummariesScreen';
