export { StreamsScreen as default } from '@/features/streams/StreamsScreen';
