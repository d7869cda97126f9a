export { EmailScreen as default } from '@/shell/account/EmailScreen';
