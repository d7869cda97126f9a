export { ChildrenScreen as default } from '@/features/portal/ChildrenScreen';
