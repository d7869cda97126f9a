export { AlumniScreen as default } from '@/features/alumni/AlumniScreen';
