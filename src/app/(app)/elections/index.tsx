export { ElectionsScreen as default } from '@/features/elections/ElectionsScreen';
