export { DepartmentScreen as default } from '@/features/departments/mine/DepartmentScreen';
