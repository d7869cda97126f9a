export { CampusesScreen as default } from '@/features/campuses/CampusesScreen';
