export { MarkCorrectionsScreen as default } from '@/features/appeals/MarkCorrectionsScreen';
