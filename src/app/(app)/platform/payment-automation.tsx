export { PlatformAutomationScreen as default } from '@/features/fees/templates/PlatformAutomationScreen';
