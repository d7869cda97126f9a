export { Settings as default } from '@/shell/account/Settings';
