export { SchoolMailbox as default } from '@/shell/account/SchoolMailbox';
