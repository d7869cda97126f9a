export { ChildrenScreen as default } from '@/features/portal/home/ChildrenScreen';
