export { TransportScreen as default } from '@/features/transport/TransportScreen';
