/*
 * Pairs each query key with its fetch, so that screens which read or invalidate the same data
 * agree on the key.
 */
import { communication } from '@/client/endpoints/app';
import type { ThreadDetail, ThreadSummary } from './thread';

export const threadsQuery = {
  queryKey: ['messages', 'threads'],
  queryFn: () => communication.threads<{ items: ThreadSummary[] }>(),
};

export const threadQuery = (id: string) => ({
  queryKey: ['messages', 'thread', id],
  queryFn: () => communication.thread<ThreadDetail>(id),
});
