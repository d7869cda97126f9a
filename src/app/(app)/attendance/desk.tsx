export { EnrolDeskScreen as default } from '@/features/gate/EnrolDeskScreen';
