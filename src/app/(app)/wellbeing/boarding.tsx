export { BoardingScreen as default } from '@/features/boarding/BoardingScreen';
