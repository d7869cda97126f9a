export { Inbox as default } from '@/features/approvals/Inbox';
