/*
 * Gives the query options for the list of banks and for one bank's templates, which are picked out
 * of the same answer.
 */
import { automationConsole } from '@/client/endpoints/automationConsole';
import type { BankRecord } from './template';

export const banksQuery = {
  queryKey: ['platform', 'payment-automation', 'institutions'],
  queryFn: () => automationConsole.institutions<BankRecord[]>(),
};

export const templatesQuery = (bankId: string) => ({
  queryKey: ['platform', 'payment-automation', 'templates', bankId],
  // An unknown bank gives an empty list, not undefined, which React Query rejects as data.
  queryFn: async () => (await banksQuery.queryFn()).find(({ id }) => id === bankId)?.templates ?? [],
});
