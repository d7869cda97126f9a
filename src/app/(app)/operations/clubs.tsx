export { ClubsScreen as default } from '@/features/clubs/ClubsScreen';
