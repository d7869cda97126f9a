export { RunsScreen as default } from '@/features/transport/RunsScreen';
