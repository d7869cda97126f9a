export { ProfileSetup as default } from '@/shell/entry/ProfileSetup';
