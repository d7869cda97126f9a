export { AreaStack as default } from '@/shell/AreaStack';
