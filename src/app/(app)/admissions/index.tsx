export { AdmissionsScreen as default } from '@/features/admissions/AdmissionsScreen';
