export { MarkAppealsScreen as default } from '@/features/appeals/MarkAppealsScreen';
