export { OnlineExamsScreen as default } from '@/features/onlineExams/OnlineExamsScreen';
