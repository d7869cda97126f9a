export { ClinicScreen as default } from '@/features/clinic/ClinicScreen';
