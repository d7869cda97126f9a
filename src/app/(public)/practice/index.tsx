export { PracticeAboutScreen as default } from '@/features/practice/PracticeAboutScreen';
