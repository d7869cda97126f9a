import { useQuery } from '@tanstack/react-query';
import {
  emailAdmin,
  type BroadcastDraft,
  type BroadcastStatus,
  type EmailSummary,
} from '@/client/endpoints/emailAdmin';

/** Everything that the pages about e-mail have read, for it all follows from one another. */
export const touches = [['email-admin']];

/** For a `lookUp`: whether a broadcast has come to a status. */
export const hasBecome = (wanted: BroadcastStatus) => async (id: string) =>
  (await emailAdmin.broadcast(id)).status === wanted;

export const summaryQuery = { queryKey: ['email-admin', 'summary'], queryFn: emailAdmin.summary };
export const broadcastsQuery = { queryKey: ['email-admin', 'broadcasts'], queryFn: emailAdmin.broadcasts };

/** All are many, so one is read by the address. */
export const subscribersLike = async (email: string) => (await emailAdmin.subscribers({ q: email })).rows;

/** How many more e-mails the daily limit lets out. */
export const leftToday = ({ dailyLimit, sentLastDay }: EmailSummary) => Math.max(0, dailyLimit - sentLastDay);

/** How many people a choice of groups and schools reaches, in whatever order it was made. */
export const useReach = ({ audience, schoolIds }: BroadcastDraft) =>
  useQuery({
    queryKey: ['email-admin', 'audience', [...audience].sort().join(), [...schoolIds].sort().join()],
    queryFn: () => emailAdmin.audience({ audience, schoolIds }),
    enabled: audience.length > 0,
    staleTime: 30_000,
  });
