export { GuardiansScreen as default } from '@/features/students/GuardiansScreen';
