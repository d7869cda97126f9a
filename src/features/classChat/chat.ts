/*
 * Keeps one cache key and one fetch per room for the chat's hooks.
 */
import { communication } from '@/client/endpoints/communication';
import type { ClassChat } from './room';

export const chatQuery = (roomId: string) => ({
  queryKey: ['communication', 'class-chat', roomId],
  queryFn: () => communication.classChat<ClassChat>(roomId),
});
