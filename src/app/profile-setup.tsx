export { ProfileSetupScreen as default } from '@/shell/entry/ProfileSetupScreen';
