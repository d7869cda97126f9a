import type { HandIn } from '@/client/endpoints/learning';

/** What nobody has marked yet, in the order of the list. */
export const waitingIn = (handIns: readonly HandIn[]) =>
  handIns.filter(({ status, score }) => status === 'SUBMITTED' && score === null);
