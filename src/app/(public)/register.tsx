export { RegisterSchoolScreen as default } from '@/shell/entry/RegisterSchoolScreen';
