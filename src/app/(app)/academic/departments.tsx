export { DepartmentsScreen as default } from '@/features/departments/DepartmentsScreen';
