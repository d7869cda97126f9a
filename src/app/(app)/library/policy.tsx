export { PolicyScreen as default } from '@/features/library/PolicyScreen';
