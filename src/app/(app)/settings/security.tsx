export { Security as default } from '@/shell/account/Security';
