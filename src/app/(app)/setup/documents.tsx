export { DocumentSettingsScreen as default } from '@/features/setup/DocumentSettingsScreen';
