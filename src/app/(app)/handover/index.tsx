export { HandoverScreen as default } from '@/features/handover/HandoverScreen';
