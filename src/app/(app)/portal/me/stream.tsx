export { StreamChoiceScreen as default } from '@/features/portal/StreamChoiceScreen';
