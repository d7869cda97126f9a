import { useQuery, useQueryClient } from '@tanstack/react-query';
import { approvals } from '@/client/endpoints/app';
import type { LeaveRequest } from '@/client/endpoints/hr';
import { useI18n } from '@/i18n/app';
import { useCan } from '@/shell/access';
import { useSignedIn } from '@/shell/session';
import { useReadAgain } from '@/shell/useReadAgain';
import {
  correctionDecision,
  KINDS,
  leaveDecision,
  paymentDecision,
  requestDecision,
  type AddressedRequest,
  type Correction,
  type DecisionKind,
  type PendingDecision,
  type WaitingPayment,
} from './decisions';

/** Has every queue read again; the promise is kept when they have answered. */
export function useApprovalsRefresh() {
  const cache = useQueryClient();
  return () => cache.invalidateQueries({ queryKey: ['approvals'] });
}

/** Everything that the signed-in person is asked to decide, queue by queue. */
export function useDecisions() {
  const words = useI18n();
  const can = useCan();
  const { id: myId } = useSignedIn().snapshot.user;
  const decides = (kind: DecisionKind) => {
    const { permission } = KINDS[kind];
    return !permission || can(permission, 'FULL');
  };

  const leave = useQuery({
    queryKey: ['approvals', 'leave'],
    queryFn: () => approvals.leave<{ items: LeaveRequest[] }>(),
    enabled: decides('leave'),
  });
  const payments = useQuery({
    queryKey: ['approvals', 'payments'],
    queryFn: () => approvals.payments<{ pending: WaitingPayment[] }>(),
    enabled: decides('payment'),
  });
  const attendance = useQuery({
    queryKey: ['approvals', 'attendance'],
    queryFn: () => approvals.attendance<{ items: Correction[] }>(),
    enabled: decides('attendance'),
  });
  const requests = useQuery({
    queryKey: ['approvals', 'requests'],
    queryFn: () => approvals.requests<{ items: AddressedRequest[] }>(),
  });
  const byKind = { leave, payment: payments, attendance, request: requests };
  const queues = Object.values(byKind);
  useReadAgain(['approvals']);

  const items: PendingDecision[] = [
    ...(leave.data?.items ?? []).map(entry => leaveDecision(entry, words)),
    ...(payments.data?.pending ?? []).map(entry => paymentDecision(entry, words)),
    ...(attendance.data?.items ?? [])
      // Nobody decides on a change that they have asked for themselves.
      .filter(({ requestedById }) => requestedById !== myId)
      .map(entry => correctionDecision(entry, words)),
    ...(requests.data?.items ?? []).filter(({ isMine }) => isMine !== false).map(requestDecision),
  ];
  return {
    items,
    isPending: queues.some(({ isLoading }) => isLoading),
    error: queues.find(({ error }) => error)?.error ?? null,
    /** Why nothing is known of one kind: what is missing from its queue has not been decided on, then. */
    failureOf: (kind: DecisionKind) => (byKind[kind]?.data ? null : byKind[kind]?.error),
    refetch: () => Promise.all(queues.filter(({ isEnabled }) => isEnabled).map(({ refetch }) => refetch())),
  };
}
