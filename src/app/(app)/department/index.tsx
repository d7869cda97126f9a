export { DepartmentScreen as default } from '@/features/department/DepartmentScreen';
