export { PlatformAiScreen as default } from '@/features/ai/PlatformAiScreen';
