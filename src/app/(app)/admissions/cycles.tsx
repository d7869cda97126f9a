export { IntakesScreen as default } from '@/features/admissions/intakes/IntakesScreen';
