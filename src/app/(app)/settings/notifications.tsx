export { AlertSettings as default } from '@/shell/account/AlertSettings';
