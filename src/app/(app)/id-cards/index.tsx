export { IdCardDeskScreen as default } from '@/features/idCards/IdCardDeskScreen';
