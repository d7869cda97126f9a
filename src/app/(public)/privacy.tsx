export { PrivacyPage as default } from '@/shell/PrivacyPage';
