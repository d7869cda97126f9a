export { PlacementScreen as default } from '@/features/students/placement/PlacementScreen';
