export { IdCardDesignsScreen as default } from '@/features/idCards/IdCardDesignsScreen';
