export { StreamChoiceScreen as default } from '@/features/portal/stream/StreamChoiceScreen';
