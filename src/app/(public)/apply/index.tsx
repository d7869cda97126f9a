export { ApplyStartScreen as default } from '@/features/apply/ApplyStartScreen';
