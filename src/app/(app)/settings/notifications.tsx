export { AlertSettingsScreen as default } from '@/shell/account/AlertSettingsScreen';
