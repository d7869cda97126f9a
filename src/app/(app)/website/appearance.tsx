export { AppearanceScreen as default } from '@/features/website/AppearanceScreen';
