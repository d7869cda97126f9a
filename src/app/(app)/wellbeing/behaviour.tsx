export { BehaviourScreen as default } from '@/features/behaviour/BehaviourScreen';
