export { PlatformWebsiteScreen as default } from '@/features/service/website/PlatformWebsiteScreen';
