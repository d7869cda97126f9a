export { GradingScreen as default } from '@/features/grading/GradingScreen';
