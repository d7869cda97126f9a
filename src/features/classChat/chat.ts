import { communication } from '@/client/endpoints/communication';
import type { ClassChat } from './room';

/** The reading of a room. */
export const chatIn = (roomId: string) => ({
  queryKey: ['communication', 'class-chat', roomId],
  queryFn: () => communication.classChat<ClassChat>(roomId),
});
