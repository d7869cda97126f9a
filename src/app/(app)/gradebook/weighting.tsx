export { WeightingScreen as default } from '@/features/weighting/WeightingScreen';
