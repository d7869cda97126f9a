export { TeachingScreen as default } from '@/features/teaching/TeachingScreen';
