export { DomainScreen as default } from '@/features/website/DomainScreen';
