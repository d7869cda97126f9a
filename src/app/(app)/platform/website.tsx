export { PlatformWebsiteScreen as default } from '@/features/platform/website/PlatformWebsiteScreen';
