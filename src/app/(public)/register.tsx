export { RegisterSchool as default } from '@/shell/entry/RegisterSchool';
