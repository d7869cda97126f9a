export { MarksScanScreen as default } from '@/features/ai/MarksScanScreen';
