export { PasswordDeskScreen as default } from '@/features/passwordDesk/PasswordDeskScreen';
