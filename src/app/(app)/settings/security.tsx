export { SecurityScreen as default } from '@/shell/account/SecurityScreen';
